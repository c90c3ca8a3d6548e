/*
 * Converts a Fix to floating point by dividing its raw value by 65536, so raw 98304 gives 1.5.
 */
#pragma warning disable RS0030 // Views and scripts read the simulation's numbers as floats, but floats never flow back into the simulation.

namespace Game;

public readonly partial struct Fix
{
    public static explicit operator double(Fix value) => value.toDouble();
    public static explicit operator float(Fix value) => value.toFloat();

    public double toDouble() => _raw / 65536.0;
    /// <summary>
    /// Unlike the double, a float has 24 significant bits, so large raw values get rounded here.
    /// </summary>
    public float toFloat() => (float)toDouble();
}
