using System;

namespace Game;

/// <summary>
/// Math functions for the simulation. Their results are bit-identical on every client. Angles are in degrees. Don't simplify the
/// formulas: the order of the operations affects the rounding.
/// </summary>
public static partial class FixMath
{
    public static readonly Fix PI = new(205887);
    public static readonly Fix E = new(178145);
    private static readonly Fix s_ln2 = new(45426);
    private static readonly Fix s_log10Of2 = new(19728);
    private const long Ln2Raw32 = 0xB17217F8;

    private const int QuarterTurn = 90 << Fix.FRACTIONAL_BITS;
    private const int HalfTurn = 180 << Fix.FRACTIONAL_BITS;

    // The square of a distance above 181 doesn't fit into a Fix. The following methods then return the largest Fix, because an overflow
    // could make distant objects seem near.

    public static Fix Pow2(Fix f) => Fit(WideSquare(f));

    /// <summary>Returns the squared horizontal distance, ignoring the height.</summary>
    public static Fix DistanceSQDimXZ(FixVec3 a, FixVec3 b) => Fit(WideSquare(a.x - b.x) + WideSquare(a.z - b.z));

    public static Fix DistanceSQ(FixVec3 a, FixVec3 b) => Fit(WideSquare(a.x - b.x) + WideSquare(a.y - b.y) + WideSquare(a.z - b.z));

    public static Fix Distance(FixVec3 a, FixVec3 b) => Sqrt(DistanceSQ(a, b));

    // Returns the square of a number without overflow. Rounds in the same way as the multiplication operator of Fix.
    private static long WideSquare(Fix v) => ((long)v.Raw * v.Raw + 0x8000) >> Fix.FRACTIONAL_BITS;

    private static Fix Fit(long raw) => new((int)Math.Min(raw, int.MaxValue));

    public static Fix Abs(Fix v) => v < Fix.Zero ? -v : v;
    public static Fix Min(Fix v1, Fix v2) => v1 < v2 ? v1 : v2;
    public static Fix Max(Fix v1, Fix v2) => v1 > v2 ? v1 : v2;

    public static Fix Sign(Fix v)
    {
        if (v == Fix.Zero) return Fix.Zero;
        return v < Fix.Zero ? -Fix.One : Fix.One;
    }

    public static Fix Floor(Fix v) => new(v.Raw & Fix.INTEGER_MASK);
    public static Fix Ceiling(Fix v) => new((v.Raw + Fix.FRACTION_MASK) & Fix.INTEGER_MASK);
    public static Fix Round(Fix v) => new((v.Raw + 0x8000) & Fix.INTEGER_MASK);
    public static Fix Truncate(Fix v) => new((v.Raw < 0 ? v.Raw + Fix.FRACTION_RANGE : v.Raw) & Fix.INTEGER_MASK);

    /// <summary>Returns the square root, rounded to the nearest value.</summary>
    public static Fix Sqrt(Fix v) => HalfOf(SqrtULong(Radicand(v)));

    /// <summary>
    /// Returns a less accurate square root, which is slightly too large for small numbers. Don't replace it with <see cref="Sqrt"/>:
    /// movement after collisions relies on exactly these results.
    /// </summary>
    public static Fix SqrtEx(Fix v) => HalfOf(SqrtULongEx(Radicand(v)));

    // Returns v.Raw * 2^18. The integer square root of this number is the raw value of √v with one extra bit, which HalfOf uses for
    // rounding.
    private static ulong Radicand(Fix v)
    {
        if (v < Fix.Zero) throw new ArgumentOutOfRangeException("value", "Value must be non-negative.");
        return (ulong)v.Raw << 18;
    }

    private static Fix HalfOf(uint root) => new((int)(root + 1) >> 1);

    internal static Fix Length(Fix x, Fix y, Fix z)
    {
        ulong squares = Square(x) + Square(y) + Square(z);
        return HalfOf(SqrtULong(squares << 2));
    }

    private static ulong Square(Fix v) => (ulong)((long)v.Raw * v.Raw);

    private const uint LargestRoot = 1u << 25;

    /// <summary>Returns the square root, rounded down to an integer. Results above 2^25 are limited to that value.</summary>
    public static uint SqrtULong(ulong n)
    {
        if (n >= (ulong)LargestRoot * LargestRoot) return LargestRoot;
#pragma warning disable RS0030 // Deterministic: doubles represent all integers below 2^50 exactly, and IEEE 754 defines the result of Sqrt.
        return (uint)Math.Sqrt(n);
#pragma warning restore RS0030
    }

    /// <summary>
    /// Returns an approximate square root for <see cref="SqrtEx"/>: the second-to-last value of Newton's iteration. Don't return the more
    /// accurate last value: battles would take a different course, and recorded battles could no longer be replayed.
    /// </summary>
    public static uint SqrtULongEx(ulong n)
    {
        ulong before = LargestRoot;
        ulong x = LargestRoot;
        while (x != 0)
        {
            ulong next = (n / x + x) / 2;
            if (next >= x) return (uint)before;
            before = x;
            x = next;
        }
        return 0;
    }

    public static Fix Cos(Fix degrees) => CosRaw(degrees.Raw);
    public static Fix Sin(Fix degrees) => CosRaw(degrees.Raw - QuarterTurn);
    public static Fix Tan(Fix degrees) => Sin(degrees) / Cos(degrees);

    /// <summary>Returns the cosine of an angle, interpolated linearly between the values of the sine table.</summary>
    /// <param name="raw">The angle in degrees, multiplied by 65536.</param>
    public static Fix CosRaw(int raw)
    {
        // The cast to uint also gives the correct absolute value for int.MinValue, whose negation overflows.
        uint angle = (uint)(raw < 0 ? -raw : raw);
        uint quarter = angle >> 14;
        long part = angle & 0x3FFF;
        if (part == 0) return CosRawLookup(quarter);
        return new((int)((CosRawLookup(quarter).Raw * (16384 - part) + CosRawLookup(quarter + 1).Raw * part + 8192) >> 14));
    }

    /// <summary>Returns the cosine of an angle given in quarter degrees.</summary>
    public static Fix CosRawLookup(uint quarters)
    {
        int r = (int)(quarters % 1440);
        return new(r switch
        {
            < 360 => _quarterSine[360 - r],
            < 720 => -_quarterSine[r - 360],
            < 1080 => -_quarterSine[1080 - r],
            _ => _quarterSine[r - 1080],
        });
    }

    /// <summary>Returns the angle of the vector (x, y) in degrees, above -180 and up to 180.</summary>
    public static Fix Atan2(Fix y, Fix x)
    {
        int vx = x.Raw, vy = y.Raw, angle = 0;
        if (vx == 0 && vy == 0) throw new ArgumentOutOfRangeException(null, "y and x cannot both be 0.");
        if (vx < 0)
        {
            if (vy == 0) return new(HalfTurn);
            (vx, vy, angle) = vy < 0 ? (-vy, vx, -QuarterTurn) : (vy, -vx, QuarterTurn);
        }
        for (int i = 0; i < _cordicAngles.Length && vy != 0; i++)
        {
            if (vy > 0)
            {
                (vx, vy) = (vx + (vy >> i), vy - (vx >> i));
                angle += _cordicAngles[i];
            }
            else
            {
                (vx, vy) = (vx - (vy >> i), vy + (vx >> i));
                angle -= _cordicAngles[i];
            }
        }
        return new(angle);
    }

    public static Fix Atan(Fix v) => Atan2(v, Fix.One);
    public static Fix Asin(Fix v) => Atan2(v, Sqrt((Fix.One - v) * (Fix.One + v)));
    public static Fix Acos(Fix v) => Atan2(Sqrt((Fix.One - v) * (Fix.One + v)), v);

    public static Fix Exp(Fix v) => Pow(E, v);

    public static Fix Pow(Fix b, Fix e)
    {
        if (b == Fix.One || e == Fix.Zero) return Fix.One;
        return (e.Raw & Fix.FRACTION_MASK) == 0 ? PowWhole(b, e.toInt()) : PowOfTwo(Log2(b) * e);
    }

    private static Fix PowWhole(Fix b, int n)
    {
        if (n < 0)
        {
            b = Fix.One / b;
            n = -n;
        }
        Fix result = Fix.One;
        for (; n > 0; n >>= 1)
        {
            if ((n & 1) != 0) result = b * result;
            b *= b;
        }
        return result;
    }

    // Computes 2^t as 2^n * e^z, where n is t rounded to an integer and z = (t - n) * ln 2. The loop adds up the Taylor series of
    // e^z - 1, with 32 fraction bits.
    private static Fix PowOfTwo(Fix t)
    {
        int n = (t.Raw + 0x8000) >> 16;
        Fix power = n >= 0 ? Fix.One << n : Fix.One >> -n;
        long z = ((t.Raw - (n << 16)) * Ln2Raw32 + 0x8000) >> 16;
        long sum = z, term = z;
        for (int k = 2; k < _invFactConsts.Length && term != 0; k++)
        {
            term = Multiply32(term, z);
            sum += Multiply32(term, _invFactConsts[k]);
        }
        return new(power.Raw + (int)Multiply32(sum, power.Raw));
    }

    private static long Multiply32(long a, long b) => (a * b + (1L << 31)) >> 32;

    public static Fix Log2(Fix v)
    {
        if (v <= Fix.Zero) throw new ArgumentOutOfRangeException("value", "Value must be positive.");
        ulong x = (ulong)v.Raw;
        int result = 0;
        for (; x < 1 << 16; x <<= 1) result -= Fix.FRACTION_RANGE;
        for (; x >= 1 << 17; x >>= 1) result += Fix.FRACTION_RANGE;
        for (int bit = 0x8000; bit > 0; bit >>= 1)
        {
            x *= x;
            bool set = x >= 1UL << 33;
            if (set) result += bit;
            x >>= set ? 17 : 16;
        }
        return new(result);
    }

    public static Fix Log(Fix v) => s_ln2 * Log2(v);
    public static Fix Log10(Fix v) => s_log10Of2 * Log2(v);

    public static Fix Log(Fix v, Fix b)
    {
        if (b == 2) return Log2(v);
        if (b == E) return Log(v);
        if (b == 10) return Log10(v);
        return Log2(v) / Log2(b);
    }
}
