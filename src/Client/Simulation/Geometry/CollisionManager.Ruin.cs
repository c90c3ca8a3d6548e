using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

// Damages destructible obstacles and flattens grass.
public sealed partial class CollisionManager
{
    private readonly RuinRange ruinRange = new();
    private readonly List<CollideConfig_Fix> ruinCols = [];
    private readonly List<GrassConfig_Fix> ruinGrasses = [];

    /// <summary>
    /// Damages the destructible obstacles in a skill's ranges, and flattens the grass there. Obstacles with a firmness above
    /// <paramref name="ruin"/> aren't damaged. Returns the number of damaged obstacles.
    /// </summary>
    /// <param name="flaserFrame">Number of logic frames for which the grass stays flat.</param>
    public int RuinCol(FixVec3 _center, FixVec3 face, List<RangeMeta> ranges, int ruin, int flaserFrame)
    {
        int hits = 0;
        foreach (RangeMeta range in ranges)
        {
            // If range.dir is negative, the range lies behind the caster.
            FixVec3 front = range.dir < 0 ? -face : face;
            FixVec3 ahead = new FixVec3(front.x, 0, front.z).Normalize();
            ruinRange.Place(range, _center.x + range.offset * ahead.x, _center.z + range.offset * ahead.z, MathUtil.FAtan2(front.z, front.x));
            tempPI.Set(ruinRange.X, ruinRange.Z, ruinRange.Reach);
            ruinCols.Clear();
            ruinGrasses.Clear();
            GetAllColsOverRadius(tempPI, ruinCols, null, ruinGrasses);
            foreach (GrassConfig_Fix grass in ruinGrasses) Flatten(grass, flaserFrame);
            foreach (CollideConfig_Fix col in ruinCols)
            {
                if (!col.isWork || col.cc.ruinTimes == 0 || ruin < col.cc.firmness || !ruinRange.Covers(col)) continue;
                RuinColImmediatly(col);
                hits++;
            }
        }
        return hits;
    }

    private void Flatten(GrassConfig_Fix grass, int frames)
    {
        int rows = grass.gc.row, cols = grass.gc.col;
        Fix halfW = grass.w / cols, halfH = grass.h / rows;
        Fix stepW = 2 * grass.w / cols, stepH = 2 * grass.h / rows;
        for (int i = 0; i < rows; i++)
        {
            for (int j = 0; j < cols; j++)
            {
                // The patch's cells are numbered from its high-z edge, but i counts rows from the low-z edge.
                int index = cols * (rows - 1 - i) + j;
                if (!GameLogic.s_grass.IsGrassExist(grass, index)) continue;
                if (ruinRange.Covers(grass.x - grass.w + halfW + j * stepW, grass.z - grass.h + halfH + i * stepH))
                    GameLogic.s_grass.Flaser(grass.gc.id, index, frames);
            }
        }
    }

    /// <summary>
    /// Adds one hit to an obstacle, even if it is normally too strong to be damaged. After ruinTimes hits, it is destroyed and no longer
    /// blocks roles.
    /// </summary>
    public void RuinColImmediatly(CollideConfig_Fix col)
    {
        CollideConfig record = col.cc;
        if (++col.hurtTimes >= record.ruinTimes)
        {
            col.isWork = false;
            Show(record.goConfig, false);
            Show(record.goHurt, false);
            Show(record.goRuin, true);
        }
        else if (col.hurtTimes == 1)
        {
            Show(record.goConfig, false);
            Show(record.goHurt, true);
        }
    }

    private static void Show(SceneObject? model, bool shown)
    {
        if (Battle.Current.hasViews && model.Exists()) model.Try(shown, static (model, shown) => model.Active = shown);
    }
}
