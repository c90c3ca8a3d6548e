namespace QVEngine;

/// <summary>Loads scripts as plain files from the project folder. Until it is closed, the script manager uses it as its loader.</summary>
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
