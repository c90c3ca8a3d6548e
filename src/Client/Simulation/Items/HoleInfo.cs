namespace Game;

/// <summary>A hole's simulated state.</summary>
public sealed class HoleInfo : BaseData
{
    public int metaID;
    public CollideConfig_Fix? cc;

    /// <summary>The hole's radius.</summary>
    public Fix r;

    /// <summary>The square of the hole's radius.</summary>
    public Fix rr;

    public FixVec3 coord;

    /// <summary>Whether roles can enter the hole.</summary>
    public bool isOpen = true;

    /// <summary>False if the hole has closed and must be removed from the battle.</summary>
    public bool isWork = true;

    /// <summary>How the hole's size changes: 1 to grow up to its full size, -1 to shrink while closing, 0 to stay the same.</summary>
    public int onScale;

    /// <summary>Whether the hole closes after <see cref="life"/> logic frames.</summary>
    public bool hasLife;
    public int life;

    public bool IsValid() => isWork && isOpen;

    public bool IsCollision(Fix x, Fix z) => FixMath.Pow2(coord.x - x) + FixMath.Pow2(coord.z - z) < rr;
}
