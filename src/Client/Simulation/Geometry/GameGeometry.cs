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
/// A shape on the ground plane. Callers set the fields directly and can reuse one object for many tests. Directions are integer degrees: 0
/// is +x, and 90 is +z.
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

/// <summary>A circular sector. Its tip, which is the centre of the circle, is at (x, z).</summary>
public class GameSector : GamePoint
{
    public Fix r;

    /// <summary>The direction of the sector's centre line.</summary>
    public int dir;

    /// <summary>The full opening angle in degrees.</summary>
    public int angle;

    public GameSector() => type = GameGeometryType.Sector;
}

/// <summary>An axis-aligned rectangle with its centre at (x, z).</summary>
public class GameRect : GamePoint
{
    /// <summary>Half the rectangle's length along x (w) and along z (h).</summary>
    public Fix w, h;

    /// <summary>Whether the bounds below are up to date. Reset it to false after changing the rectangle.</summary>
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
/// A rectangle rotated about its centre; w and h are measured along its own axes. Its corners are (x1, z1) to (x4, z4). The sides from
/// corner 1 to 2 and from 3 to 4 are parallel to its x axis, the other two to its z axis.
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
