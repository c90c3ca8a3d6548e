using System.Collections.Generic;
using System.Linq;
using System.Runtime.CompilerServices;

namespace Zorva.Engine;

/// <summary>
/// Data that scene objects share, such as materials, meshes and textures. Most assets are loaded from files; some are created at run time.
/// </summary>
public abstract class Asset : EngineObject
{
    private static readonly ConditionalWeakTable<Asset, object?> s_inMemory = [];

    protected Asset() => s_inMemory.Add(this, null);

    internal static IEnumerable<Asset> InMemory => s_inMemory.Select(entry => entry.Key).Where(asset => !asset.IsDestroyed);
}
