using System;
using System.Collections.Generic;
using System.Linq;

namespace QVEngine;

// The default filters. They select the files to download, and the best variant of each file and asset: by version, then language, then
// resolution.
public sealed partial class FileManager
{
    /// <summary>
    /// Selects the files to download: those for all devices, and those for exactly this device's language and resolution. If the device has
    /// no specific language and resolution, selects all files.
    /// </summary>
    public List<AssetFileInfo>? DefaultFilterDownload(List<AssetFileInfo>? source)
    {
        if (Language.IsInvariant(Engine.Language) && QvResolution.IsAutofit(Engine.Resolution)) return source;
        return source?.Where(file =>
            (Language.IsInvariant(file.Language) && QvResolution.IsAutofit(file.Resolution)) ||
            (file.Language == Engine.Language && file.Resolution == Engine.Resolution)).ToList();
    }

    public bool DefaultFilterAsset(AssetInfo? old, Version newVersion, Language newLang, QvResolution newResolution) =>
        old == null || DefaultFilter(old.Version, old.Language, old.Resolution, newVersion, newLang, newResolution);

    public bool DefaultFilterFile(AssetFileInfo? old, Version newVersion, Language newLang, QvResolution newResolution) =>
        old == null || DefaultFilter(old.Version, old.Language, old.Resolution, newVersion, newLang, newResolution);

    /// <summary>Returns true if a new variant should replace the old one, because it is at least as suitable for this device.</summary>
    public bool DefaultFilter(Version oldVersion, Language oldLang, QvResolution oldResolution, Version newVersion, Language newLang, QvResolution newResolution)
    {
        int preference = FilterVersion(Engine.RequiredVersion, oldVersion, newVersion);
        if (preference == 0) preference = FilterLanguage(Engine.Language, oldLang, newLang);
        if (preference == 0) preference = FilterResolution(Engine.Resolution, oldResolution, newResolution);
        return preference >= 0;
    }

    // FilterVersion, FilterLanguage and FilterResolution return 1 if toFilter is better than the selected value, -1 if it is worse, and
    // 0 if both are equally suitable.

    /// <summary>
    /// Returns 1 if toFilter is a better choice than the selected version, 0 if both are the same, and -1 otherwise. A version is better if
    /// it is newer than the selected one, but not newer than the desired one. If the desired or the selected version is null, returns 1 for
    /// every version except null.
    /// </summary>
    public static int FilterVersion(Version? desire, Version? slected, Version? toFilter)
    {
        if (desire == null || slected == null || toFilter == null) return toFilter != null ? 1 : -1;
        if (slected == toFilter) return 0;
        return toFilter > slected && !(toFilter > desire) ? 1 : -1;
    }

    public static int FilterLanguage(Language? desireLang, Language? selected, Language? toFilter)
    {
        if (desireLang == null || selected == null || toFilter == null) return toFilter != null ? 1 : -1;
        return FilterComputer(desireLang, selected).CompareTo(FilterComputer(desireLang, toFilter));
    }

    /// <summary>
    /// Returns how much a language differs from the desired one: 0 if they are equal, 0.5 if one of them is the language-independent value,
    /// and 1 otherwise.
    /// </summary>
    public static float FilterComputer(Language desireLang, Language lang)
    {
        if (lang == desireLang) return 0;
        return Language.IsInvariant(desireLang) || Language.IsInvariant(lang) ? 0.5f : 1;
    }

    /// <summary>
    /// Returns 1 if toFilter suits the desired resolution better than the selected one, 0 if both are the same, and -1 otherwise. The
    /// resolution whose diagonal is closer to the desired one is better. If both diagonals are less than 100 pixels off, the aspect ratio
    /// decides.
    /// </summary>
    public static int FilterResolution(QvResolution? desire, QvResolution? selected, QvResolution? toFilter)
    {
        if (desire == null || selected == null || toFilter == null) return toFilter != null ? 1 : -1;
        if (selected == toFilter) return 0;

        int oldSize = Math.Abs(desire.Diagonal - selected.Diagonal);
        int newSize = Math.Abs(desire.Diagonal - toFilter.Diagonal);
        if (oldSize < 100 && newSize < 100)
        {
            float oldShape = Math.Abs(desire.Radio - selected.Radio);
            float newShape = Math.Abs(desire.Radio - toFilter.Radio);
            if (!Approximately(oldShape, newShape)) return newShape < oldShape ? 1 : -1;
        }
        return newSize < oldSize ? 1 : -1;
    }

    private static bool Approximately(float a, float b) =>
        Math.Abs(b - a) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);
}
