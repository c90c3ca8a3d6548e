namespace Game;

/// <summary>Where a moving object touches an obstacle.</summary>
public readonly record struct CollisionPoint(Fix x, Fix z);

/// <summary>A line along an axis that holds a moving object.</summary>
public sealed class CollisionLine
{
    public enum lineType
    {
        nil = 0,

        /// <summary>The line on which x is <see cref="coord"/>.</summary>
        x = 1,

        /// <summary>The line on which z is <see cref="coord"/>.</summary>
        z = 2,
    }

    public Fix coord;
    public lineType type;
}

/// <summary>A straight move: its start, its aim and the radius of who moves.</summary>
public sealed class LineInfo
{
    public Fix sx, sz;
    public Fix ax, az;
    public Fix r;

    /// <summary>The length along x and the length along z together.</summary>
    public Fix dis;
}
