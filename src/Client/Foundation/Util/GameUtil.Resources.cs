using System;
using Zorva.Engine;

namespace Game;

public static partial class GameUtil
{
    /// <summary>The built-in resource itself, not a copy.</summary>
    public static EngineObject? InstantiateFromResourcesPath(string? filePath)
    {
        if (string.IsNullOrEmpty(filePath))
        {
            LogError("GameUtil.InstantiateFromResourcesPath: Null or empty resource file path!", CHANNEL_COMMON, true);
            return null;
        }
        EngineObject? resource = Resources.Load<EngineObject>(filePath);
        if (!resource.Exists()) LogError("GameUtil.InstantiateFromResourcesPath: Can not get resource from path: " + filePath, CHANNEL_COMMON, true);
        return resource;
    }

    /// <summary>The text of a built-in text file; none if there is no such file.</summary>
    public static string? LoadStringFromResourcesPath(string? filePath) => (InstantiateFromResourcesPath(filePath) as TextAsset)?.Text;

    /// <summary>Frees what nothing refers to any more. It takes long: only between battles.</summary>
    public static void MemoryGC()
    {
        Resources.UnloadUnused();
        GC.Collect();
    }
}
