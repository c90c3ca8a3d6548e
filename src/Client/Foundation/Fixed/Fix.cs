using System;
using System.Globalization;

namespace Game;

/// <summary>
/// The simulation's fixed-point number: signed, 16 integer bits and 16 fraction bits. Overflow and rounding are the same on every
/// client. The operators never throw: dividing by zero returns <see cref="Zero"/>.
/// </summary>
public readonly partial struct Fix : IEquatable<Fix>
{
    public const int FRACTIONAL_BITS = 16;
    public const int INTEGER_BITS = 16;
    public const int FRACTION_MASK = 0xFFFF;
    public const int INTEGER_MASK = ~FRACTION_MASK;
    public const int FRACTION_RANGE = 1 << FRACTIONAL_BITS;
    public const int MIN_INTEGER = -32768;
    public const int MAX_INTEGER = 32767;

    /// <summary>Means "no value". It equals <see cref="MinValue"/>.</summary>
    public static readonly Fix None = new(int.MinValue);
    public static readonly Fix MinValue = new(int.MinValue);
    public static readonly Fix MaxValue = new(int.MaxValue);
    public static readonly Fix Epsilon = new(1);
    public static readonly Fix Zero = new(0);
    public static readonly Fix One = new(FRACTION_RANGE);

    /// <summary>Configuration tables contain many values in hundredths. Divide them by this constant.</summary>
    public static readonly Fix R = IR;

    /// <summary><see cref="R"/> as an integer.</summary>
    public const int IR = 100;

    private readonly int _raw;

    public Fix(int raw) => _raw = raw;

    public int Raw => _raw;
    public static int FractionalBits => FRACTIONAL_BITS;
    public static int IntegerBits => INTEGER_BITS;
    public static int FractionMask => FRACTION_MASK;
    public static int IntegerMask => INTEGER_MASK;
    public static int FractionRange => FRACTION_RANGE;
    public static int MinInteger => MIN_INTEGER;
    public static int MaxInteger => MAX_INTEGER;

    public static Fix create(int value) => new(value << FRACTIONAL_BITS);
    public static Fix create(Fix value) => value;

    /// <summary>Creates a number from an integer and a fraction: (2, 1, 4) is 2.25, and (-2, 1, 2) is -2.5.</summary>
    public static Fix Mix(int integer, int numerator, int denominator)
    {
        if (numerator < 0 || denominator < 0) throw new ArgumentException("Ratio must be positive.");
        int fraction = denominator == 0 ? 0 : (int)(((long)numerator << FRACTIONAL_BITS) / denominator) & FRACTION_MASK;
        return new((integer << FRACTIONAL_BITS) + (integer < 0 ? -fraction : fraction));
    }

    public static Fix Ratio(int numerator, int denominator) => new(Quotient(numerator, denominator));

    // Rounds to the nearest value, but can be off by the lowest bit if the result is negative. Don't correct this: recorded battles depend
    // on it.
    private static int Quotient(long dividend, int divisor) =>
        divisor == 0 ? 0 : (int)(((dividend << (FRACTIONAL_BITS + 1)) / divisor + 1) >> 1);

    public static implicit operator Fix(int value) => create(value);
    public static explicit operator int(Fix value) => value.toInt();

    /// <summary>Converts to an integer by truncating toward zero.</summary>
    public int toInt() => (_raw > 0 ? _raw : _raw + FRACTION_MASK) >> FRACTIONAL_BITS;

    /// <summary>Returns 1 for positive values and -1 for all others, including zero (unlike <see cref="FixMath.Sign"/>).</summary>
    public Fix Sign() => _raw > 0 ? One : -One;

    public static Fix operator +(Fix a, Fix b) => new(a._raw + b._raw);
    public static Fix operator -(Fix a, Fix b) => new(a._raw - b._raw);
    public static Fix operator -(Fix a) => new(-a._raw);
    public static Fix operator +(Fix a) => a;
    public static Fix operator *(Fix a, Fix b) => new((int)(((long)a._raw * b._raw + 0x8000) >> FRACTIONAL_BITS));
    public static Fix operator /(Fix a, Fix b) => new(Quotient(a._raw, b._raw));
    public static Fix operator %(Fix a, Fix b) => new(b._raw == 0 ? 0 : (int)((long)a._raw % b._raw));
    public static Fix operator <<(Fix a, int count) => new(a._raw << count);
    public static Fix operator >>(Fix a, int count) => new(a._raw >> count);

    public static bool operator ==(Fix a, Fix b) => a._raw == b._raw;
    public static bool operator !=(Fix a, Fix b) => a._raw != b._raw;
    public static bool operator <(Fix a, Fix b) => a._raw < b._raw;
    public static bool operator <=(Fix a, Fix b) => a._raw <= b._raw;
    public static bool operator >(Fix a, Fix b) => a._raw > b._raw;
    public static bool operator >=(Fix a, Fix b) => a._raw >= b._raw;

    public bool Equals(Fix other) => _raw == other._raw;
    public override bool Equals(object? obj) => obj is Fix other && Equals(other);
    public override int GetHashCode() => _raw;

    public override string ToString()
    {
        int fraction = _raw & FRACTION_MASK;
        if (_raw < 0 && fraction != 0) fraction = FRACTION_RANGE - fraction;
        long millionths = ((long)fraction * 1000000 + 0x8000) >> FRACTIONAL_BITS;
        return FixText.Write(_raw < 0, toInt(), millionths, "D6");
    }
}

/// <summary>Formats <see cref="Fix"/> and <see cref="FixConst"/> values.</summary>
internal static class FixText
{
    public static string Write(bool negative, long integer, long fraction, string digits)
    {
        NumberFormatInfo format = NumberFormatInfo.CurrentInfo;
        string text = (negative ? format.NegativeSign : "") + (negative ? -integer : integer).ToString(CultureInfo.InvariantCulture);
        if (fraction == 0) return text;
        return text + format.NumberDecimalSeparator + fraction.ToString(digits, CultureInfo.InvariantCulture).TrimEnd('0');
    }
}
