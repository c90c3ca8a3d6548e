using System;
using Zorva.Engine;

namespace Game;

public static partial class GameUtil
{
    /// <summary>Returns a built-in resource. Despite the method's name, it isn't copied.</summary>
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

    /// <summary>Returns the contents of a built-in text file, or null if it doesn't exist.</summary>
    public static string? LoadStringFromResourcesPath(string? filePath) => (InstantiateFromResourcesPath(filePath) as TextAsset)?.Text;

    /// <summary>Unloads unused assets and runs the garbage collector. Slow: call it only between battles.</summary>
    public static void MemoryGC()
    {
        Resources.UnloadUnused();
        GC.Collect();
    }
}
