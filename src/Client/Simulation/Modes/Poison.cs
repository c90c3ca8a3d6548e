namespace Game;

/// <summary>
/// The poison on the map. It surrounds a rectangle that is still free of poison. This rectangle is the whole map at first, and later shrinks
/// from all four sides.
/// </summary>
public sealed partial class Poison
{
    // The sides of the rectangle that is still free of poison.
    public Fix left, right, bottom, top;

    /// <summary>Whether the whole map is poisoned, because the poison-free rectangle has shrunk to nothing.</summary>
    public bool nil;

    /// <summary>The distance by which each side of the rectangle moves inwards per logic frame.</summary>
    public Fix speed;

    public void Init(JediModeMeta meta)
    {
        nil = false;
        left = bottom = 0;
        right = TerrainParam.s_gridLenXFix;
        top = TerrainParam.s_gridLenZFix;
        speed = (Fix)meta.poison_speed / Fix.IR / GameConst.logicFramesPerSecond;
        if (Battle.Current.hasViews) FindWalls(meta);
    }

    /// <summary>Returns true if a position is outside the poison-free rectangle, or if that rectangle has vanished.</summary>
    public bool CheckPoison(FixVec3 pos) => nil || pos.x < left || pos.x > right || pos.z < bottom || pos.z > top;

    public void Shrink()
    {
        if (nil) return;
        left += speed;
        right -= speed;
        bottom += speed;
        top -= speed;
        nil = left > right || bottom > top;
    }
}
