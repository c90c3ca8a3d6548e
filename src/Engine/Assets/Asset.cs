using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;

namespace Zorva.Engine;

/// <summary>
/// Data shared by scene objects: materials, meshes, textures, texts and typed data. Most assets are loaded from files, some are created
/// at run time.
/// </summary>
public abstract class Asset : EngineObject
{
    private static readonly ConditionalWeakTable<Asset, object?> s_inMemory = [];

    protected Asset() => s_inMemory.Add(this, null);

    internal static IEnumerable<Asset> InMemory => s_inMemory.Select(entry => entry.Key).Where(asset => !asset.IsDestroyed);
}
