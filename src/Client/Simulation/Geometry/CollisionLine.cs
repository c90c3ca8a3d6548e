namespace Game;

/// <summary>The position at which a moving object hits an obstacle.</summary>
public readonly record struct CollisionPoint(Fix x, Fix z);

/// <summary>
/// An axis-aligned line that stops the centre of a moving object: the side of a box, moved outward by the object's radius.
/// </summary>
public sealed class CollisionLine
{
    public enum lineType
    {
        nil = 0,

        /// <summary>The line runs parallel to the z axis, at x = <see cref="coord"/>.</summary>
        x = 1,

        /// <summary>The line runs parallel to the x axis, at z = <see cref="coord"/>.</summary>
        z = 2,
    }

    public Fix coord;
    public lineType type;
}

/// <summary>A straight move: its start (sx, sz), its target (ax, az) and the moving object's radius.</summary>
public sealed class LineInfo
{
    public Fix sx, sz;
    public Fix ax, az;
    public Fix r;

    /// <summary>The Manhattan distance between the start and the target of the move.</summary>
    public Fix dis;
}
