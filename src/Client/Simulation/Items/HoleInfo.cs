namespace Game;

/// <summary>What the simulation knows of a hole.</summary>
public sealed class HoleInfo : BaseData
{
    public int metaID;
    public CollideConfig_Fix? cc;

    /// <summary>The radius of the mouth, and its square.</summary>
    public Fix r, rr;

    public FixVec3 coord;

    /// <summary>Roles can fall in.</summary>
    public bool isOpen = true;

    /// <summary>False once it is to go.</summary>
    public bool isWork = true;

    /// <summary>1 while its picture grows, -1 while it shrinks.</summary>
    public int onScale;

    /// <summary>It closes by itself after <see cref="life"/> frames.</summary>
    public bool hasLife;
    public int life;

    public bool IsValid() => isWork && isOpen;

    public bool IsCollision(Fix x, Fix z) => FixMath.Pow2(coord.x - x) + FixMath.Pow2(coord.z - z) < rr;
}
