using System.Collections.Generic;

namespace Game;

/// <summary>The prefab paths of the visual effects for roles in water, by effect name.</summary>
public sealed class WaterConfig
{
    public Dictionary<string, string> mapWaterGfxs = [];

    public void Add(string name, string path) => mapWaterGfxs.Add(name, path);

    public void Clear() => mapWaterGfxs.Clear();
}

/// <summary>Names of the grass materials: normal, transparent, and shaking.</summary>
public sealed class GrassConfig_Lua
{
    public string normal = "";
    public string alpha = "";
    public string shake = "";

    public void Clear() => normal = alpha = shake = "";
}
