namespace Game;

public enum GameGeometryType
{
    Geometry = 0,
    Point = 1,
    Circle = 2,
    Sector = 3,
    Rect = 4,
    AngleRect = 5,
}

/// <summary>
/// A shape on the ground. Its user writes the fields and may use one shape again and again. Directions are whole
/// degrees from +x toward +z.
/// </summary>
public class GameGeometry
{
    public GameGeometryType type = GameGeometryType.Geometry;
}

public class GamePoint : GameGeometry
{
    public Fix x, z;

    public GamePoint() => type = GameGeometryType.Point;
}

public class GameCircle : GamePoint
{
    public Fix r;

    public GameCircle() => type = GameGeometryType.Circle;
}

/// <summary>A slice of a circle, from its tip.</summary>
public class GameSector : GamePoint
{
    public Fix r;

    /// <summary>Where the middle of the slice points.</summary>
    public int dir;

    /// <summary>The whole opening.</summary>
    public int angle;

    public GameSector() => type = GameGeometryType.Sector;
}

/// <summary>A rectangle along the axes.</summary>
public class GameRect : GamePoint
{
    /// <summary>Half the length along x, and along z.</summary>
    public Fix w, h;

    /// <summary>Whether the bounds below belong to the fields above. Whoever changes those clears it.</summary>
    public bool isInit;

    public Fix xMin, xMax, zMin, zMax;

    public GameRect() => type = GameGeometryType.Rect;

    public virtual void Init()
    {
        isInit = true;
        xMin = x - w;
        xMax = x + w;
        zMin = z - h;
        zMax = z + h;
    }
}

/// <summary>
/// A rectangle turned about its centre; w and h lie along its own axes. The corners are numbered row by row: 1-2 and
/// 3-4 are sides along its x axis, 1-3 and 2-4 along its z axis.
/// </summary>
public class GameAngleRect : GameRect
{
    public int dir;
    public Fix x1, z1, x2, z2, x3, z3, x4, z4;
    public Fix cosA, sinA;

    public GameAngleRect() => type = GameGeometryType.AngleRect;

    public override void Init()
    {
        base.Init();
        cosA = FixMath.Cos(dir);
        sinA = FixMath.Sin(dir);
        x1 = x + (-w * cosA + h * sinA);
        z1 = z - (w * sinA + h * cosA);
        x2 = x + (w * cosA + h * sinA);
        z2 = z + (w * sinA - h * cosA);
        x3 = x - (w * cosA + h * sinA);
        z3 = z + (-w * sinA + h * cosA);
        x4 = x + (w * cosA - h * sinA);
        z4 = z + (w * sinA + h * cosA);
    }
}
