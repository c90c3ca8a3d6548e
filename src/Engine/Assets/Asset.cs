using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;

namespace Zorva.Engine;

/// <summary>
/// Data that objects of the scene share: materials, meshes, textures, texts, typed data. Most come from files,
/// some are made at run time. Every one that something still references can be listed.
/// </summary>
public abstract class Asset : EngineObject
{
    private static readonly ConditionalWeakTable<Asset, object?> s_inMemory = [];

    protected Asset() => s_inMemory.Add(this, null);

    internal static IEnumerable<Asset> InMemory => s_inMemory.Select(entry => entry.Key).Where(asset => !asset.IsDestroyed);
}
