using System.Collections.Generic;

namespace Game;

/// <summary>
/// Active while an object is in a patch of grass. Upright grass hides the object, but a hit reveals it for a while. When the object moves,
/// it shakes or flattens the grass.
/// </summary>
public class WorldObjectStateGrass() : WorldObjectStateArea<GrassConfig_Fix>(StateType.Grass)
{
    /// <summary>Seconds for which an object stays revealed after it was hit.</summary>
    public const int s_nVisibleSecond = 3;

    /// <summary>
    /// True if the object has left the patch of grass. <see cref="GrassManager"/> then ends the state in the same logic frame.
    /// </summary>
    public bool isLeave;

    /// <summary>Whether the object stands in upright grass, which hides the object unless it is revealed.</summary>
    public bool isAlpha;

    /// <summary>The grass cells that the object can see into. The keys are the cells' indexes, and all values are true.</summary>
    public readonly Dictionary<int, bool> neighbors = [];

    public int frameTick;

    /// <summary>The index of the grass cell in which the object stands, or -1 if there is none.</summary>
    public int grassIndex = -1;

    /// <summary>Whether the object is revealed because it was hit.</summary>
    public bool isVisibleFromAttack;
    /// <summary>Keeps the object revealed for one more logic frame after <see cref="isVisibleFromAttack"/> is reset.</summary>
    public bool isVisibleFromAttachAlphaCache;
    /// <summary>A hit reveals the object for a while. This is the number of logic frames since the hit.</summary>
    public int frameVisible;

    /// <summary>How far the object could see when <see cref="neighbors"/> was updated.</summary>
    private int _vision;

    // The cells that the object has left or passed through in this logic frame.
    private readonly List<int> _listIndex = [];

    public override void Reset()
    {
        if (body != null) GoOut();
        isLeave = isAlpha = false;
        neighbors.Clear();
        isVisibleFromAttack = isVisibleFromAttachAlphaCache = false;
        frameTick = 0;
        grassIndex = -1;
        frameVisible = 0;
        base.Reset();
    }

    /// <summary>Marks the object as having left the patch, and releases the grass that it holds down.</summary>
    public void GoOut()
    {
        if (model.IsSquashed && !isLeave) Press(grassIndex, -1);
        isLeave = true;
    }

    public override void Leave()
    {
        base.Leave();
        model.view.Try(static view => view.SetAlpha(false));
    }

    protected override void LeaveArea(GrassConfig_Fix area) => GameLogic.s_grass.ClearGrassMat(area);

    public void SetVisibleFromAttack(bool visible)
    {
        isVisibleFromAttack = visible;
        frameVisible = 0;
    }

    public override void BeforeSimulate()
    {
        isVisibleFromAttachAlphaCache = false;
        if (!isVisibleFromAttack || ++frameVisible < GameConst.logicFramesPerSecond * s_nVisibleSecond) return;
        SetVisibleFromAttack(false);
        isVisibleFromAttachAlphaCache = true;
    }

    public override void Simulate()
    {
        if (body is not { } area) return;
        frameTick++;
        Fix x = model.coord.x, z = model.coord.z;
        isLeave = x < area.x - area.w || x > area.x + area.w || z < area.z - area.h || z > area.z + area.h;
        drawGrass(area, model.HasState(StateType.Shift));
        model.IsSquashed = model.EnableSquash;
        // When the object leaves the patch, release the grass where it last stood. Inside the patch, drawGrass does this.
        if (isLeave && model.IsSquashed) Press(grassIndex, -1);
    }

    private void drawGrass(GrassConfig_Fix area, bool isShift)
    {
        int previous = grassIndex;
        grassIndex = isShift && isLeave ? -1 : CellAt(area, model.coord);
        FindLeftCells(area, isShift, previous);

        bool isSquashing = model.EnableSquash, wasSquashing = model.IsSquashed;
        if (grassIndex == previous) Stay(area, isSquashing, wasSquashing);
        else Walk(area, previous, isSquashing, wasSquashing);
    }

    private static int CellAt(GrassConfig_Fix area, FixVec3 at)
    {
        int row = Inside(FixMath.Abs((Fix)area.gc.row * (area.z + area.h - at.z) / (area.h * 2)).toInt(), area.gc.row);
        int column = Inside(FixMath.Abs((Fix)area.gc.col * (at.x - (area.x - area.w)) / (area.w * 2)).toInt(), area.gc.col);
        return row * area.gc.col + column;
    }

    private static int Inside(int index, int count) => index < 0 ? 0 : index < count ? index : count - 1;

    private void FindLeftCells(GrassConfig_Fix area, bool isShift, int previous)
    {
        _listIndex.Clear();
        if (isShift) getGrassIndexes(area, _listIndex);
        bool isKnown = false;
        for (int i = _listIndex.Count - 1; i >= 0; i--)
        {
            int cell = _listIndex[i];
            if (cell == grassIndex || cell == previous) isKnown = true;
            if (cell == grassIndex) _listIndex.RemoveAt(i);
        }
        if (!isKnown && previous != -1) _listIndex.Add(previous);
    }

    // Called if the object is still in the same cell. Updates the grass there if the object has started or stopped flattening grass.
    private void Stay(GrassConfig_Fix area, bool isSquashing, bool wasSquashing)
    {
        if (!GameLogic.s_grass.IsGrassExist(area, grassIndex)) return;
        if (_vision != model.VisionInGrass) LookAround(area);
        if (isSquashing == wasSquashing) return;
        if (isSquashing) GameLogic.s_grass.Flaser(area.gc.id, grassIndex, model.SquashDuration);
        Press(grassIndex, isSquashing ? 1 : -1);
    }

    private void Walk(GrassConfig_Fix area, int previous, bool isSquashing, bool wasSquashing)
    {
        GrassManager grass = GameLogic.s_grass;
        int id = area.gc.id;
        foreach (int cell in _listIndex)
        {
            if (!grass.IsGrassExist(area, cell)) continue;
            if (!wasSquashing)
            {
                if (cell != previous) grass.Shake(id, cell);
                continue;
            }
            bool isFlat = Flattened(cell) != null;
            if (!isSquashing || !isFlat) grass.Flaser(id, cell, model.SquashDuration);
            if (cell == previous && (!isSquashing || isFlat)) Press(cell, -1);
            if (isSquashing) Flattened(cell)!.frame = 0;
        }

        if (grassIndex < 0 || !grass.IsGrassExist(area, grassIndex)) return;
        LookAround(area);
        if (isSquashing) grass.Flaser(id, grassIndex, model.SquashDuration);
        else grass.Shake(id, grassIndex);
    }

    private void LookAround(GrassConfig_Fix area)
    {
        _vision = model.VisionInGrass;
        GameLogic.s_grass.GetNeighborsIndexes(area.gc.id, grassIndex, _vision, neighbors);
    }

    private GrassManager.Main? Flattened(int cell) =>
        body is { } area && GameLogic.s_grass.mapGrassFlaser.TryGetValue(area.gc.id, out Dictionary<int, GrassManager.Main>? cells)
            ? cells.GetValueOrDefault(cell)
            : null;

    /// <summary>
    /// Adds <paramref name="by"/> to the number of objects that hold down the grass in a cell. Does nothing if this grass isn't flattened.
    /// </summary>
    public void Press(int cell, int by)
    {
        if (Flattened(cell) is { } flat) flat.roleNum += by;
    }

    // Lists the cells that the object has crossed since the last logic frame. Some cells are missing, and must stay missing, because more
    // grass would be flattened otherwise: all cells in the object's current column, and the last crossed cell in every other column.
    private void getGrassIndexes(GrassConfig_Fix grass, List<int> list)
    {
        int rows = grass.gc.row, columns = grass.gc.col;
        FixVec3 p = model.preCoord, q = model.coord;
        Fix u0 = (p.x - (grass.x - grass.w)) / (grass.w * 2), t0 = (grass.z + grass.h - p.z) / (grass.h * 2);
        Fix u1 = (q.x - (grass.x - grass.w)) / (grass.w * 2), t1 = (grass.z + grass.h - q.z) / (grass.h * 2);
        int from = (u0 * columns).toInt(), to = (u1 * columns).toInt();
        if (from == to) return;

        Fix du = u1 - u0, dt = t1 - t0, step = 1 / (Fix)columns;
        int direction = to < from ? -1 : 1;
        int row = (t0 * rows).toInt();
        Fix edge = (Fix)(direction < 0 ? from : from + 1) / columns;
        bool isFirst = true;
        for (int column = from; column != to; column += direction)
        {
            if (column < 0 || column >= columns) continue;
            if (!isFirst) edge += step * direction;
            isFirst = false;
            int end = ((t0 + dt * (edge - u0) / du) * rows).toInt();
            while (row != end)
            {
                if (row >= 0 && row < rows) list.Add(column + row * columns);
                row += end < row ? -1 : 1;
            }
        }
    }
}
