using System.Collections.Generic;
using System.Linq;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

// Handles the lines of a map file that add items and creatures.
public sealed partial class MapBaker
{
    /// <summary>Adds the spawn points of an item: either a single one, or a grid of them that covers the free parts of an area.</summary>
    private void Item(MapRow row)
    {
        string name = row.Name ?? throw row.Error("needs the name of an item or creature, such as \"item Berry\"");
        DynamicMeta item = _tables.dynamicMetas.All().Find(item => item.name == name) ?? throw row.Error($"unknown item \"{name}\"{NearestName.Offer(name, _tables.dynamicMetas.All().Select(item => item.name))}");
        Area area = row.Has("to") ? row.Corners() : row.Point();
        int gap = int.Max(1, row.Length("apart", Unit) / Asset.gridDynamic);
        int from = row.Number("from", 0), every = row.Number("every", 0), times = row.Number("times", row.Has("every") ? 0 : 1);
        if (times < 1 && every < 1) throw row.Error("needs \"times\", or \"every\" with the logic frames between two spawns");
        if (times > 10000) throw row.Error("\"times\" must be at most 10000. Without it, the item spawns until the battle ends");
        if (every >= 1 && every < GameConst.logicFramesPerSecond) throw row.Error($"\"every\" must be at least {GameConst.logicFramesPerSecond} (one second)");

        (int startX, int stepX, int countX) = Squares(area.X1, area.X2);
        (int startZ, int stepZ, int countZ) = Squares(area.Z1, area.Z2);
        bool[,] free = new bool[countX, countZ];
        string? inTheWay = null;
        for (int x = 0; x < countX; x++)
        {
            for (int z = 0; z < countZ; z++)
            {
                FixVec3 place = TerrainParam.dynamicGridToFixPosition(startX + x * stepX, startZ + z * stepZ);
                string? here = InTheWay(place.x, place.z, item.type == DynamicItemType.Role ? RoleRadius : item.radius);
                free[x, z] = here == null;
                inTheWay ??= here;
            }
        }
        if (!free.Cast<bool>().Contains(true)) throw row.Error($"has no room here: {inTheWay} is in the way");

        // Bots go for the first star in the list. If all stars of one side came first, both teams would fight there, and one team would win
        // six out of ten battles. So if a line is in a "both" block, its items are listed in pairs, one from each side, and the sides take
        // turns at being first.
        List<DynamicConfig> items = Asset.listDynamicConfigs;
        int start = row.IsOpposite ? items.FindIndex(item => _rows[item].Line == row.Line) : items.Count, placed = 0;
        foreach ((int x, int z, int width, int depth) in Rectangles(free, row.IsBoth ? 1 : int.MaxValue))
        {
            int index = row.IsOpposite ? start + 2 * placed + placed % 2 : items.Count;
            placed++;
            items.Insert(int.Min(index, items.Count), Record(new DynamicConfig
            {
                id = Asset.GetNextDynamicID(),
                genID = item.id,
                gridStartX = startX + x * stepX,
                gridStartZ = startZ + z * stepZ,
                gridNumX = (width - 1) * gap + 1,
                gridNumZ = (depth - 1) * gap + 1,
                gridGap = gap,
                genFrame = from,
                genInterval = every,
                genTimes = times,
            }, row, area));
        }

        // Returns which columns or rows of the grid to use: the first one, the step between them, and their number. On the opposite side of
        // the map, they start at the other end, for symmetry.
        (int Start, int Step, int Count) Squares(int from, int to)
        {
            int first = from / Asset.gridDynamic, last = (to - 1) / Asset.gridDynamic, count = (last - first) / gap + 1;
            return row.IsOpposite ? (last, -gap, count) : (first, gap, count);
        }
    }

    /// <summary>Divides the free cells of a grid into rectangles, using a simple greedy algorithm.</summary>
    /// <param name="free">Whether each cell is free. All values are false afterwards.</param>
    /// <param name="longest">The maximum side length of a rectangle, in cells.</param>
    private static IEnumerable<(int X, int Z, int Width, int Depth)> Rectangles(bool[,] free, int longest)
    {
        for (int x = 0; x < free.GetLength(0); x++)
        {
            for (int z = 0; z < free.GetLength(1); z++)
            {
                if (!free[x, z]) continue;
                int depth = 1, width = 1;
                while (depth < longest && IsFree(x, z + depth, 1)) depth++;
                while (width < longest && IsFree(x + width, z, depth)) width++;
                for (int i = 0; i < width * depth; i++) free[x + i / depth, z + i % depth] = false;
                yield return (x, z, width, depth);
            }
        }

        bool IsFree(int x, int z, int depth)
        {
            if (x >= free.GetLength(0) || z + depth > free.GetLength(1)) return false;
            for (int i = 0; i < depth; i++)
            {
                if (!free[x, z + i]) return false;
            }
            return true;
        }
    }
}
