namespace Game;

/// <summary>A point on the ground with the radius of who asks about it.</summary>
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
