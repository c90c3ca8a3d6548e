using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.IO;
using System.Linq;

namespace Zorva.Engine;

/// <summary>
/// The assets that come with the program, by name: "Prefab/Character/R1.prefab", or without the suffix. Names are
/// case-sensitive on every system.
/// </summary>
public static class Resources
{
    /// <summary>Where names are looked for, in this order.</summary>
    private static readonly string[] s_folders = ["Assets/Zorva/", "Assets/Zorva/Resources/"];

    /// <summary>The file among the streaming assets that holds what a player's program brings along.</summary>
    public const string PackageName = "Resources.bundle";

    private static Bundle? s_source;

    /// <summary>
    /// The files behind the names: the program's own package, or the project's folder in a develop run and where there
    /// is no package. Another one closes the one before; none given, the next use finds the program's own again.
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
    /// For battles without art: a missing ".prefab" gives an empty template with the parts that a role needs.
    /// </summary>
    public static bool Placeholders { get; set; }

    /// <summary>The asset itself, shared by all who load it. None when it is missing, broken or of another kind.</summary>
    public static T? Load<T>(string name) where T : EngineObject =>
        Find(name, [Source]).Select(found => found.Bundle.Load(found.Path)).OfType<T>().FirstOrDefault() ?? Placeholder(name) as T;

    /// <summary>Loads in the background; any number may be on their way.</summary>
    public static AssetRequest LoadAsync(string name)
    {
        (Bundle bundle, string path) = Find(name, [Source]).FirstOrDefault();
        return path == null ? new(() => Placeholder(name)) : bundle.LoadAsync(path);
    }

    /// <summary>All assets of a kind that something still refers to, those made at run time included.</summary>
    public static IEnumerable<T> InMemory<T>() where T : Asset => Asset.InMemory.OfType<T>();

    /// <summary>Lets go of every asset that only waits to be loaded again. The next full collection frees what nothing else refers to.</summary>
    public static void UnloadUnused()
    {
        foreach (Bundle bundle in Bundle.NewestFirst) bundle.LetGo();
    }

    /// <summary>Closes what the game opened. The source stays, as it isn't bound to one run of the engine.</summary>
    internal static void CloseBundles()
    {
        foreach (Bundle bundle in Bundle.NewestFirst.Where(bundle => bundle != s_source).ToList()) bundle.Unload();
    }

    /// <summary>Scenes and the files that others name may lie in any open bundle.</summary>
    internal static IEnumerable<Bundle> Everywhere => Bundle.NewestFirst.Except([Source]).Append(Source);

    /// <summary>The content of a scene. Why there is none is told in the log.</summary>
    public static SceneObject? FindScene(string name)
    {
        (Bundle bundle, string path) = Find($"Scene/{name}.scene", Everywhere).FirstOrDefault();
        if (path != null) return bundle.Load(path) as SceneObject;
        EngineLog.Write(LogKind.Error, $"There is no scene named \"{name}\".");
        return null;
    }

    internal static IEnumerable<(Bundle Bundle, string Path)> Find(string name, IEnumerable<Bundle> bundles) =>
        from bundle in bundles from folder in s_folders from path in bundle.Find(folder + name) select (bundle, path);

    /// <summary>The full paths that a name stands for.</summary>
    public static IEnumerable<string> Find(string name) => Find(name, [Source]).Select(found => found.Path);

    /// <summary>Ends what is told of a file only because another one has a mistake, which the log tells as well.</summary>
    public const string Unreadable = ": the file is there, but can't be read";

    /// <summary>What goes behind "there is no such file", see <see cref="NearestName.Offer"/>.</summary>
    public static string Offer(string name)
    {
        foreach ((Bundle bundle, string path) in Find(name, [Source]))
            return bundle.InMemory(path, out EngineObject? other) ? $": the file is of the kind {other.GetType().Name}" : Unreadable;
        IEnumerable<string> names = Source.AssetNames.Select(NameOf);
        return NearestName.Offer(name, Path.HasExtension(name) ? names : names.Select(path => Path.ChangeExtension(path, null)));
    }

    /// <summary>As files and scripts write it.</summary>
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
