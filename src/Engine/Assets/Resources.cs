using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.IO;
using System.Linq;

namespace Zorva.Engine;

/// <summary>
/// The built-in assets, by names such as "Prefab/Character/R1.prefab", with or without the extension. Names are case-sensitive on every
/// platform.
/// </summary>
public static class Resources
{
    /// <summary>The folders in which names are looked up, in this order.</summary>
    private static readonly string[] s_folders = ["Assets/Zorva/", "Assets/Zorva/Resources/"];

    /// <summary>The file with all built-in assets, in the streaming assets folder of a published game.</summary>
    public const string PackageName = "Resources.bundle";

    private static Bundle? s_source;

    /// <summary>
    /// The source of built-in assets. The default is the game's package. In development mode, or if there is no package, it is the project
    /// folder. Setting another source closes the previous one. Setting null restores the default.
    /// </summary>
    [AllowNull]
    public static Bundle Source
    {
        get => s_source ??= (Device.IsEditor ? null : ReadPackage()) ?? Bundle.FromFolder(Folders.ApplicationData + "/..", "Assets/Zorva");
        set
        {
            if (value != s_source) s_source?.Unload();
            s_source = value;
        }
    }

    /// <summary>
    /// Whether a placeholder is returned if a ".prefab" is missing. The placeholder contains only the child objects that every role needs.
    /// This allows tests to run without the game's art.
    /// </summary>
    public static bool Placeholders { get; set; }

    /// <summary>
    /// Loads an asset. Repeated calls return the same object. If the asset is missing or invalid, returns null, or a placeholder if
    /// <see cref="Placeholders"/> is set.
    /// </summary>
    public static T? Load<T>(string name) where T : EngineObject =>
        Find(name, [Source]).Select(found => found.Bundle.Load(found.Path)).OfType<T>().FirstOrDefault() ?? Placeholder(name) as T;

    /// <summary>Loads an asset in the background.</summary>
    public static AssetRequest LoadAsync(string name)
    {
        (Bundle bundle, string path) = Find(name, [Source]).FirstOrDefault();
        return path == null ? new(() => Placeholder(name)) : bundle.LoadAsync(path);
    }

    /// <summary>Returns all assets of a type that are in memory, including those created at run time.</summary>
    public static IEnumerable<T> InMemory<T>() where T : Asset => Asset.InMemory.OfType<T>();

    /// <summary>Releases the caches' references to assets, so that the next full garbage collection can free unused ones.</summary>
    public static void UnloadUnused()
    {
        foreach (Bundle bundle in Bundle.NewestFirst) bundle.LetGo();
    }

    /// <summary>
    /// Closes all bundles that the game has opened. <see cref="Source"/> stays open, so that an engine loop that is started later in the
    /// same process can use it.
    /// </summary>
    internal static void CloseBundles()
    {
        foreach (Bundle bundle in Bundle.NewestFirst.Where(bundle => bundle != s_source).ToList()) bundle.Unload();
    }

    /// <summary>All open bundles, in the order in which they are searched for scenes and for references between files.</summary>
    internal static IEnumerable<Bundle> Everywhere => Bundle.NewestFirst.Except([Source]).Append(Source);

    /// <summary>Loads a scene's content. If that fails, logs the reason and returns null.</summary>
    public static SceneObject? FindScene(string name)
    {
        (Bundle bundle, string path) = Find($"Scene/{name}.scene", Everywhere).FirstOrDefault();
        if (path != null) return bundle.Load(path) as SceneObject;
        EngineLog.Write(LogKind.Error, Source.AssetNames.Count > 0 ? $"There is no scene named \"{name}\"." : "The game's content wasn't found. Start the game in the project's folder.");
        return null;
    }

    internal static IEnumerable<(Bundle Bundle, string Path)> Find(string name, IEnumerable<Bundle> bundles) =>
        from bundle in bundles from folder in s_folders from path in bundle.Find(folder + name) select (bundle, path);

    /// <summary>Returns the full paths of the assets with this name in <see cref="Source"/>.</summary>
    public static IEnumerable<string> Find(string name) => Find(name, [Source]).Select(found => found.Path);

    /// <summary>Suffix for error messages about a file that exists but can't be loaded. The cause is logged separately.</summary>
    public const string Unreadable = ": the file exists, but has errors";

    /// <summary>
    /// Returns a suffix for error messages with the probable reason why an asset wasn't found, such as a typo in its name.
    /// </summary>
    public static string Offer(string name)
    {
        foreach ((Bundle bundle, string path) in Find(name, [Source]))
            return bundle.InMemory(path, out EngineObject? other) ? $": the file is a {other.GetType().Name}" : Unreadable;
        IEnumerable<string> names = Source.AssetNames.Select(NameOf);
        return NearestName.Offer(name, Path.HasExtension(name) ? names : names.Select(path => Path.ChangeExtension(path, null)));
    }

    /// <summary>Converts the full path of an asset to the name by which content files and scripts refer to it.</summary>
    private static string NameOf(string path)
    {
        string folder = s_folders.Last(folder => path.StartsWith(folder, StringComparison.Ordinal) || folder == s_folders[0]);
        return path[Math.Min(folder.Length, path.Length)..].Replace(PictureReader.Suffix, "");
    }

    private static Bundle? ReadPackage()
    {
        string path = $"{Folders.StreamingAssets}/{PackageName}";
        return File.Exists(path) ? Bundle.FromBytes(File.ReadAllBytes(path)) : null;
    }

    private static SceneObject? Placeholder(string name)
    {
        if (!Placeholders || !name.EndsWith(".prefab", StringComparison.Ordinal)) return null;
        SceneObject template = SceneObject.NewTemplate(Path.GetFileNameWithoutExtension(name));
        _ = new SceneObject("View", template);
        _ = new SceneObject("Effect_001", template);
        return template;
    }
}
