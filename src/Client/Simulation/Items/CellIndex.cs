using System.Collections.Generic;

namespace Game;

/// <summary>Finds items by their position. The keys are cells of the spawn grid, each of which contains at most one item.</summary>
public sealed class CellIndex<T> : Dictionary<int, T> where T : WorldObject
{
    /// <summary>Returns a cell's key. Unique as long as the grid has at most 1000 cells along z.</summary>
    public static int Key(int x, int z) => z + 1000 * x;

    public bool Has(int x, int z) => ContainsKey(Key(x, z));
    public T? Get(int x, int z) => TryGetValue(Key(x, z), out T? item) ? item : null;
    public void Set(int x, int z, T item) => this[Key(x, z)] = item;
    public void Remove(int x, int z) => Remove(Key(x, z));

    /// <summary>
    /// Finds the items in the cells around a position, ordered by x, then z. Skips items that have already been picked up. The searched
    /// square isn't centred on the position: it reaches one cell further towards lower coordinates.
    /// </summary>
    public void Around(FixVec3 at, Fix radius, List<T> found)
    {
        found.Clear();
        if (Count == 0) return;
        TerrainParam.fixPositionToDynamicGrid(at, out int atX, out int atZ);
        int reach = (radius / TerrainParam.s_gridDynamicFix).toInt() + 1;
        for (int x = atX - reach; x < atX + reach; x++)
        {
            for (int z = atZ - reach; z < atZ + reach; z++)
            {
                if (Get(x, z) is { model: not ItemModel { IsCollect: true } } item) found.Add(item);
            }
        }
    }
}
