using System.Collections.Generic;

namespace QVEngine;

/// <summary>The resource manager for development mode. Loads assets from the project's folders instead of bundles.</summary>
public sealed class DevResourceManager : BaseResourceManager
{
    private string Folder => FileUtil.PathCombine(EngineConfig.Assets_Path, Engine.RelativePath);

    public override BundleCache? GetBundleCache() => null;

    public override void SetBundlePersist(string bundleName, bool includeDependencies) { }

    public override void LoadBundles(List<string>? bundleNames, EngineEventHandler? finishCallback, EngineEventHandler? processCallback, bool includeDeps) { }

    public override byte[]? GetMetaTable(string name) => base.GetMetaTable(name + EngineConfig.Binary_Assets_Postfix);

    protected override ITextFileCache MakeLuaFileCache(string luaBundleName, string luafilePath, string relativePathInBundle) =>
        new DevLuaFileCache(FileUtil.PathCombine(Folder, luafilePath), ResIndices);

    protected override ITextFileCache MakeMetaTableCache(string metaBundleName, string metaFilePath, string relativePathInBundle) =>
        new DevTextFileCache(FileUtil.PathCombine(Folder, metaFilePath), ResIndices);

    protected override LoadAssetTask MakeLoadAssetTask(List<string> objNames)
    {
        DevLoadAssetTask task = new();
        task.Init(objNames, ResIndices, Folder);
        return task;
    }
}
