using System.Collections.Generic;

namespace Game;

/// <summary>The effects that show on roles in the water, by name.</summary>
public sealed class WaterConfig
{
    public Dictionary<string, string> mapWaterGfxs = [];

    public void Add(string name, string path) => mapWaterGfxs.Add(name, path);

    public void Clear() => mapWaterGfxs.Clear();
}

/// <summary>The materials of the grass: as it stands, seen through, and shaken.</summary>
public sealed class GrassConfig_Lua
{
    public string normal = "";
    public string alpha = "";
    public string shake = "";

    public void Clear() => normal = alpha = shake = "";
}
