#pragma warning disable RS0030 // Only scripts create constants from doubles. The simulation's constants are created from integers.

using System;

namespace Game;

/// <summary>A fixed-point constant with more precision than <see cref="Fix"/>: signed, 32 integer bits and 32 fraction bits.</summary>
public readonly struct FixConst : IEquatable<FixConst>
{
    private const int FractionalBits = 32;
    private const long FractionMask = 0xFFFFFFFF;
    private const double FractionRange = 4294967296.0;

    private readonly long _raw;

    public FixConst(long raw) => _raw = raw;

    public long Raw => _raw;

    /// <summary>Rounds to the nearest <see cref="Fix"/>. A value halfway between two of them is rounded up.</summary>
    public static implicit operator Fix(FixConst value) => new((int)((value._raw + 0x8000) >> 16));

    public static implicit operator FixConst(double value)
    {
        if (!(value >= int.MinValue && value < 2147483648.0)) throw new OverflowException();
        double floor = Math.Floor(value);
        return new(((long)floor << FractionalBits) + (long)((value - floor) * FractionRange + 0.5));
    }

    public static explicit operator double(FixConst value) =>
        (value._raw >> FractionalBits) + (value._raw & FractionMask) / FractionRange;

    /// <summary>Converts to an integer by truncating toward zero.</summary>
    public static explicit operator int(FixConst value) =>
        (int)((value._raw > 0 ? value._raw : value._raw + FractionMask) >> FractionalBits);

    public static FixConst operator -(FixConst a) => new(-a._raw);
    public static FixConst operator +(FixConst a) => a;

    public static bool operator ==(FixConst a, FixConst b) => a._raw == b._raw;
    public static bool operator !=(FixConst a, FixConst b) => a._raw != b._raw;
    public static bool operator <(FixConst a, FixConst b) => a._raw < b._raw;
    public static bool operator <=(FixConst a, FixConst b) => a._raw <= b._raw;
    public static bool operator >(FixConst a, FixConst b) => a._raw > b._raw;
    public static bool operator >=(FixConst a, FixConst b) => a._raw >= b._raw;

    public bool Equals(FixConst other) => _raw == other._raw;
    public override bool Equals(object? obj) => obj is FixConst other && Equals(other);
    public override int GetHashCode() => (int)_raw ^ (int)(_raw >> FractionalBits);

    public override string ToString()
    {
        long fraction = _raw & FractionMask;
        if (_raw < 0 && fraction != 0) fraction = FractionMask + 1 - fraction;
        long billionths = (fraction * 1000000000 + (1L << 31)) >> FractionalBits;
        // A fraction just below 1 may be rounded to 1000000000 billionths, which has one digit too many. Write 999999999 instead.
        return FixText.Write(_raw < 0, (int)this, Math.Min(billionths, 999999999), "D9");
    }
}
