namespace Game;

/// <summary>A hole's simulated state.</summary>
public sealed class HoleInfo : BaseData
{
    public int metaID;
    public CollideConfig_Fix? cc;

    /// <summary>The hole's radius, and the squared radius.</summary>
    public Fix r, rr;

    public FixVec3 coord;

    /// <summary>Whether roles can enter the hole.</summary>
    public bool isOpen = true;

    /// <summary>False if the hole has closed and must be removed from the battle.</summary>
    public bool isWork = true;

    /// <summary>1 if the hole opened with an animation, -1 while it is closing, otherwise 0.</summary>
    public int onScale;

    /// <summary>Whether the hole closes after <see cref="life"/> logic frames.</summary>
    public bool hasLife;
    public int life;

    public bool IsValid() => isWork && isOpen;

    public bool IsCollision(Fix x, Fix z) => FixMath.Pow2(coord.x - x) + FixMath.Pow2(coord.z - z) < rr;
}
