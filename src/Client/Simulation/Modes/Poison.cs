namespace Game;

/// <summary>The safe zone, a rectangle. It starts as the whole map and shrinks from all four sides.</summary>
public sealed partial class Poison
{
    public Fix left, right, bottom, top;

    /// <summary>Whether the safe zone has vanished.</summary>
    public bool nil;

    /// <summary>How far each side moves inwards per logic frame.</summary>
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

    /// <summary>Returns whether a position is poisoned. The border itself is safe.</summary>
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
