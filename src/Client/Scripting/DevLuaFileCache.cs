namespace QVEngine;

/// <summary>Loads unencrypted scripts from the project folder. The script manager uses this loader until the loader is closed.</summary>
public sealed class DevLuaFileCache : DevTextFileCache
{
    public DevLuaFileCache(string diskPath, ResBundleIndices indices) : base(diskPath, indices) =>
        EngineSystem.Instance!.LuaScriptManager.Loader = LoadFileDefault;

    public override void Close()
    {
        base.Close();
        EngineSystem.Instance!.LuaScriptManager.Loader = null;
    }
}
