#pragma warning disable RS0030 // The way out of the simulation: views and scripts read floats, nothing comes back in.

namespace Game;

public readonly partial struct Fix
{
    public static explicit operator double(Fix value) => value.toDouble();
    public static explicit operator float(Fix value) => value.toFloat();

    public double toDouble() => _raw / 65536.0;
    public float toFloat() => (float)toDouble();
}
