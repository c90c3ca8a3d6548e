using System.IO;

namespace QVEngine;

/// <summary>Reads scripts from the project's folder, as long as it is open.</summary>
public sealed class DevLuaFileCache : DevTextFileCache
{
    public DevLuaFileCache(string diskPath, ResBundleIndices indices) : base(FindFolder(diskPath), indices) =>
        EngineSystem.Instance!.LuaScriptManager.Loader = LoadFileDefault;

    public override void Close()
    {
        base.Close();
        EngineSystem.Instance!.LuaScriptManager.Loader = null;
    }

    // Like every asset, scripts may lie below the folder "Resources", as they do inside the bundle.
    private static string FindFolder(string diskPath) => Directory.Exists(diskPath)
        ? diskPath
        : FileUtil.PathCombine(Path.GetDirectoryName(diskPath), EngineConfig.Resources_Folder_Mark, Path.GetFileName(diskPath));
}
