using System;
using System.Collections.Generic;
using System.Linq;

namespace QVEngine;

// Which entries are used here: by version, then by language, then by resolution.
public sealed partial class FileManager
{
    /// <summary>Keeps what fits every device and what is made for exactly this one.</summary>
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

    /// <summary>Whether the new entry replaces the old one. Of two entries for the same device the later one wins.</summary>
    public bool DefaultFilter(Version oldVersion, Language oldLang, QvResolution oldResolution, Version newVersion, Language newLang, QvResolution newResolution)
    {
        int preference = FilterVersion(Engine.RequiredVersion, oldVersion, newVersion);
        if (preference == 0) preference = FilterLanguage(Engine.Language, oldLang, newLang);
        if (preference == 0) preference = FilterResolution(Engine.Resolution, oldResolution, newResolution);
        return preference >= 0;
    }

    // The three preferences: 1 for the new value, -1 for the one selected so far, 0 when it makes no difference.

    /// <summary>Prefers the newest version that isn't above the desired one.</summary>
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

    /// <summary>How far a language is from the desired one. What fits every player is half way.</summary>
    public static float FilterComputer(Language desireLang, Language lang)
    {
        if (lang == desireLang) return 0;
        return Language.IsInvariant(desireLang) || Language.IsInvariant(lang) ? 0.5f : 1;
    }

    /// <summary>Prefers the nearer size, and among sizes about as large as the screen the nearer shape.</summary>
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
