namespace Game;

/// <summary>A circle on the ground, used in map queries: the position and radius of an object. A radius of 0 makes it a point.</summary>
public sealed class PosInfo
{
    public Fix x, z, r;

    public PosInfo() { }

    public PosInfo(Fix x, Fix z) : this(x, z, 0) { }

    public PosInfo(Fix x, Fix z, Fix r) => Set(x, z, r);

    public void Set(Fix x, Fix z, Fix r)
    {
        this.x = x;
        this.z = z;
        this.r = r;
    }
}
