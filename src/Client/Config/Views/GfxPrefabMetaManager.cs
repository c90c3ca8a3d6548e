using System.Collections.Generic;

namespace Game;

/// <summary>Visual effects to load for each role and bullet. The keys are the asset names of the roles and bullets.</summary>
public sealed class GfxPrefabMetaManager
{
    private readonly Dictionary<string, List<string?>> _prefabs = [];

    public void AddGfxPrefabs(string name, List<string?> list) => _prefabs.TryAdd(name, list);

    public IEnumerable<string> Names => _prefabs.Keys;

    public IEnumerable<List<string?>> All() => _prefabs.Values;

    public List<string?>? GetGfxPrefabs(string name) => _prefabs.GetValueOrDefault(name);
}
