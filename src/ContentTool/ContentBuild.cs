using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Game;
using QVEngine;
using Zorva.Engine;
using Version = QVEngine.Version;

namespace Zorva.ContentTool;

/// <summary>
/// Checks all content files by loading them like the game does. If there are no errors, packs them into bundles and writes an index. Each
/// template has its own bundle; all other files of a folder share one.
/// </summary>
public sealed class ContentBuild(string projectFolder, string outputFolder)
{
    internal const string Root = EngineConfig.AssetsDevRelativePath + "/";

    /// <summary>The folder of the assets that are built into the players' client.</summary>
    internal const string BuiltIn = Root + EngineConfig.Resources_Folder_Mark + "/";

    private const string ScriptFolder = EngineConfig.LuaDevRelativePath + "/";

    private readonly Bundle _sources = Bundle.FromFolder(projectFolder, EngineConfig.AssetsDevRelativePath);
    private readonly string _platformFolder = $"{outputFolder}/{GameConst.platformAndroid}";
    private readonly List<string> _assets = [];

    public int Bundles { get; private set; }

    /// <summary>The number of bundles that were written because their content had changed.</summary>
    public int Written { get; private set; }

    /// <summary>Checks and packs the content. If there are errors, logs them, writes nothing and returns false.</summary>
    /// <param name="packs">If false, the content is only checked.</param>
    public bool Run(bool packs = true)
    {
        // Load the client's assembly: content files refer to its components by name.
        GC.KeepAlive(typeof(GameInit));
        int errors = 0;
        void Count(string text, string trace, LogKind kind) => errors += kind is LogKind.Error or LogKind.Exception ? 1 : 0;
        EngineLog.Received += Count;
        Resources.Source = _sources;
        try
        {
            _assets.AddRange(_sources.AssetNames.Where(IsAsset).Order(StringComparer.Ordinal));
            // Loading a file reports its errors and collects its references to other files.
            foreach (string path in _assets) _sources.Load(path);
            new AssetCheck(_assets, Parse).Run();
            GameConfig? tables;
            using (ConfigScripts scripts = new(projectFolder)) tables = scripts.Check(path => Resources.Load<EngineObject>(path) != null);
            HashSet<string> builtIn = [.. _assets.Where(IsBuiltIn).SelectMany(Needs)];
            if (tables != null)
            {
                new ModelCheck(tables, Parse).Run();
                new EffectCheck(tables, _assets, Parse).Run();
            }
            // Files that scripts load by path must be built into the client. Only the files in the folder "Resources", and all files that
            // they refer to, are built in. After an error, some references are unknown. In this case, treat every file as built in, to
            // avoid false warnings.
            new ScriptCheck(Scripts().ToDictionary(path => path, Read), name => errors > 0 || Resources.Find(name).Any(builtIn.Contains), tables?.matchMetas).Run();
            CopyCheck.Run([.. Scripts()], Read);
            Version? version = ReadVersion();
            if (errors > 0) return false;
            if (packs) Write([PackScripts(), PackBuiltIn(), .. PackAssets()], version!);
            return true;
        }
        finally
        {
            EngineLog.Received -= Count;
        }
    }

    /// <summary>
    /// Returns the paths of all scripts to publish. Excludes development scripts, and backup files left by editors, such as "Shop.lua~".
    /// </summary>
    private IEnumerable<string> Scripts() =>
        _sources.AssetNames.Where(path => path.StartsWith(ScriptFolder, StringComparison.Ordinal) && Path.GetExtension(path) == ".lua" && !path.Contains(EngineConfig.DevelopFolder));

    private BundleFile PackScripts()
    {
        BundleFile bundle = new("lua_32" + EngineConfig.AssetBundle_Suffix);
        foreach (string path in Scripts())
        {
            byte[] script = Read(path);
            LuaFileCache.encryptLua(script);
            bundle.Add($"{EngineConfig.LuaReleaseRelativePath}/{path[ScriptFolder.Length..]}{EngineConfig.Binary_Assets_Postfix}", script);
        }
        return bundle;
    }

    /// <summary>
    /// Packs the built-in assets, which the client needs before it can load other bundles, and all files that they refer to.
    /// </summary>
    private BundleFile PackBuiltIn()
    {
        BundleFile bundle = new(EngineConfig.Resources_Folder_Mark);
        foreach (string path in _assets.Where(IsBuiltIn))
        {
            bundle.Entry.AssetNames.Add(path[BuiltIn.Length..]);
            foreach (string needed in Needs(path)) bundle.Add(needed, Read(needed));
        }
        return bundle;
    }

    private IEnumerable<BundleFile> PackAssets()
    {
        foreach (IGrouping<string, string> group in _assets.Where(path => !IsBuiltIn(path)).GroupBy(BundleOf))
        {
            BundleFile bundle = new(group.Key);
            foreach (string path in group)
            {
                bundle.Entry.AssetNames.Add(NameOf(path));
                bundle.Add(path, Read(path));
            }
            // The list must include indirect dependencies, because clients load exactly these bundles.
            bundle.Entry.Dependences = [.. group.SelectMany(Needs).Where(path => !IsBuiltIn(path)).Select(BundleOf).Distinct().Where(name => name != group.Key).Order(StringComparer.Ordinal)];
            yield return bundle;
        }
    }

    private static Version? ReadVersion()
    {
        const string Name = "Version/Release_Android_ResVersion";
        Version? version = Version.FromString(Resources.Load<TextAsset>(Name)?.Text);
        if (version == null) EngineLog.Write(LogKind.Error, $"{BuiltIn}{Name}.txt must contain the version of the content, such as 1.0.0");
        return version;
    }

    private void Write(List<BundleFile> bundles, Version version)
    {
        string indexPath = $"{_platformFolder}/{EngineConfig.FileIndices_Path}", versionPath = $"{_platformFolder}/{EngineConfig.Version_Path}";
        AssetFileIndices before = new(), index = new();
        if (File.Exists(indexPath))
        {
            before.Load(indexPath);
            // Delete the old index first, because it wouldn't match the bundles if this build were interrupted.
            File.Delete(indexPath);
        }
        foreach (BundleFile bundle in bundles)
        {
            if (bundle.Write(PathOf(bundle.Entry), before.AssetList.Find(entry => entry.FileName == bundle.Entry.FileName))) Written++;
            index.AssetList.Add(bundle.Entry);
        }
        Bundles = bundles.Count;
        HashSet<string> kept = [versionPath, .. index.AssetList.Select(PathOf)];
        foreach (string file in Directory.EnumerateFiles(_platformFolder, "*", SearchOption.AllDirectories).Where(file => !kept.Contains(file))) File.Delete(file);
        LoadVersionTask.WriteDynamicVersionFile(version, versionPath);
        // Save the index last, so that it only exists if the build was completed.
        index.Save(indexPath);
    }

    /// <summary>Returns the file itself, and all files that it refers to directly or indirectly.</summary>
    private HashSet<string> Needs(string path)
    {
        HashSet<string> needed = [path];
        Stack<string> open = new([path]);
        while (open.TryPop(out string? next))
        {
            foreach (string reference in _sources.ReferencesOf(next))
            {
                if (needed.Add(reference)) open.Push(reference);
            }
        }
        return needed;
    }

    private byte[] Read(string path) => File.ReadAllBytes($"{projectFolder}/{path}");

    private ContentLine Parse(string path) => ContentLine.Parse(path, File.ReadAllText($"{projectFolder}/{path}"));

    private string PathOf(AssetFileInfo entry) =>
        entry.IsResourceFile ? $"{outputFolder}/{Resources.PackageName}" : $"{_platformFolder}/{entry.FileName}";

    /// <summary>Returns whether a file is an asset. Map files aren't: <see cref="MapBuild"/> converts them to assets.</summary>
    private static bool IsAsset(string path) => !path.Contains(EngineConfig.DevelopFolder) && !path.StartsWith(ScriptFolder, StringComparison.Ordinal) && !path.StartsWith(MapBuild.Sources, StringComparison.Ordinal);

    private static bool IsBuiltIn(string path) => path.StartsWith(BuiltIn, StringComparison.Ordinal);

    /// <summary>Returns the name under which the game loads a file: "Tool.png" for "Tool.png.picture".</summary>
    private static string NameOf(string path) => path[Root.Length..].Replace(".png.picture", ".png");

    private static string BundleOf(string path)
    {
        string name = path[Root.Length..];
        if (Path.GetExtension(name) == ".prefab") return FileManager.BundleFileName(Path.ChangeExtension(name, null));
        string folder = Path.GetDirectoryName(name)!;
        return FileManager.BundleFileName(folder.Length > 0 ? folder : EngineConfig.GameName);
    }
}
