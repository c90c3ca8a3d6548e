using System.Collections.Generic;
using System.Linq;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

// What appears on a map.
public sealed partial class MapBaker
{
    /// <summary>Things that appear at a place, or all over an area where there is room for them.</summary>
    private void Item(MapRow row)
    {
        DynamicMeta item = _tables.dynamicMetas.All().Find(item => item.name == row.Name) ?? throw row.Error($"the tables have no item named \"{row.Name}\"{NearestName.Offer(row.Name ?? "", _tables.dynamicMetas.All().Select(item => item.name))}");
        Area area = row.Has("to") ? row.Corners() : row.Point();
        int gap = int.Max(1, row.Length("apart", Unit) / Asset.gridDynamic);
        int from = row.Number("from", 0), every = row.Number("every", 0), times = row.Number("times", row.Has("every") ? 0 : 1);
        if (times < 1 && every < 1) throw row.Error("without \"times\" it needs \"every\": the logic frames from one to the next");
        if (times > 10000) throw row.Error("\"times\" is at most 10000: without it the item comes for as long as the battle lasts");
        if (every >= 1 && every < GameConst.logicFramesPerSecond) throw row.Error($"\"every\" is at least {GameConst.logicFramesPerSecond}: what is taken comes back after a second at the earliest");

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
        if (!free.Cast<bool>().Contains(true)) throw row.Error($"has no room here; {inTheWay} is in the way");

        // Bots take the first star in the list. So below "both" each place and its opposite one make a pair, and the pairs begin
        // with either side in turn. With all of one side first, both teams fight there, and one wins six of ten battles.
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

        // On the other side of the map they are counted from the other end, so that they lie the same way.
        (int Start, int Step, int Count) Squares(int from, int to)
        {
            int first = from / Asset.gridDynamic, last = (to - 1) / Asset.gridDynamic, count = (last - first) / gap + 1;
            return row.IsOpposite ? (last, -gap, count) : (first, gap, count);
        }
    }

    /// <summary>Divides the free places of a field among as few rectangles as come easily. It uses them up.</summary>
    /// <param name="longest">How many places a side of a rectangle has at most.</param>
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
