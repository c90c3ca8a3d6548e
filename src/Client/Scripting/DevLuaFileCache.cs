namespace QVEngine;

/// <summary>Reads scripts from the project's folder, as long as it is open.</summary>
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
