/*
 * Pins down the arithmetic, conversion and printing of Fix, with 16 fraction bits, and of
 * FixConst, with 32. The expected values include the less obvious cases: rounding that depends on
 * the sign, wrapping on overflow and division by zero.
 */
using System;
using Game;
using Xunit;

namespace Zorva.Tests;

public class FixTests
{
    private static Fix Raw(int raw) => new(raw);

    /// <summary>
    /// 256 × 256 = 65536 needs more than the 16 whole bits, so it wraps to 0. Half of the smallest
    /// step rounds up to one step, and minus half a step rounds up to 0.
    /// </summary>
    [Theory]
    [InlineData(256 << 16, 256 << 16, 0)]
    [InlineData(0x8000, 1, 1)]
    [InlineData(-0x8000, 1, 0)]
    [InlineData(3 << 15, -5 << 15, -15 << 14)]
    public void Products_round_halves_up_and_wrap_around_on_overflow(int a, int b, int product) => Assert.Equal(product, (Raw(a) * Raw(b)).Raw);

    /// <summary>
    /// 2/3 is 43690.67 raw steps and becomes 43691, while -2/3 becomes -43690.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 21845)]
    [InlineData(-1, 3, -21845)]
    [InlineData(2, 3, 43691)]
    [InlineData(-2, 3, -43690)]
    [InlineData(50, 100, 32768)]
    public void Positive_quotients_round_to_the_nearest_value_and_negative_ones_towards_zero(int a, int b, int quotient)
    {
        Assert.Equal(quotient, ((Fix)a / b).Raw);
        Assert.Equal(quotient, Fix.Ratio(a, b).Raw);
    }

    [Fact]
    public void Dividing_by_zero_returns_zero_and_never_throws()
    {
        Assert.Equal(Fix.Zero, Fix.One / Fix.Zero);
        Assert.Equal(Fix.Zero, Fix.One % Fix.Zero);
        Assert.Equal(Fix.Zero, Fix.Ratio(1, 0));
        Assert.Equal(Fix.create(3), Fix.Mix(3, 1, 0));
        // Dividing int.MinValue by -1 overflows in plain integer arithmetic, even for a remainder,
        // so this pair needs its own check.
        Assert.Equal(Fix.Zero, Fix.MinValue % -Fix.Epsilon);
    }

    /// <summary>
    /// A plain right shift would turn raw -1 into -1 instead of 0.
    /// </summary>
    [Theory]
    [InlineData(-3 << 15, -1)]
    [InlineData(-1, 0)]
    [InlineData(130000, 1)]
    [InlineData(int.MinValue, -32768)]
    public void The_integer_part_rounds_toward_zero(int raw, int integer) => Assert.Equal(integer, Raw(raw).toInt());

    [Fact]
    public void Integers_too_large_for_a_fixed_point_number_wrap_around()
    {
        Assert.Equal(40000 - 65536, ((Fix)40000).toInt());
        // The smallest value has no positive counterpart, so negating it gives the same value.
        Assert.Equal(Fix.MinValue, -Fix.MinValue);
        // Zero gets the sign -1, so a caller that treats zero specially must test for it first.
        Assert.Equal(-Fix.One, Fix.Zero.Sign());
    }

    [Fact]
    public void A_mixed_number_takes_the_sign_of_its_whole_part()
    {
        Assert.Equal(-2.5, Fix.Mix(-2, 1, 2).toDouble());
        // 3/2 adds just its fractional half, as its whole part is dropped.
        Assert.Equal(0.5, Fix.Mix(0, 3, 2).toDouble());
        Assert.Throws<ArgumentException>(() => Fix.Mix(1, -1, 2));
    }

    [Theory]
    [InlineData(0, "0")]
    [InlineData(0x8000, "0.5")]
    [InlineData(-3 << 15, "-1.5")]
    [InlineData(-0x10000, "-1")]
    [InlineData(-1, "-0.000015")]
    [InlineData(int.MaxValue, "32767.999985")]
    [InlineData(int.MinValue, "-32768")]
    public void A_fixed_point_number_is_printed_as_a_decimal(int raw, string text) => Assert.Equal(text, Raw(raw).ToString());

    [Fact]
    public void A_constant_has_32_fraction_bits_and_is_rounded_to_a_fixed_point_number()
    {
        FixConst pi = new(0x3243F6A89);
        Assert.Equal(205887, ((Fix)pi).Raw);
        Assert.Equal("3.141592654", pi.ToString());
        Assert.Equal("-1.25", ((FixConst)(-1.25)).ToString());
        // The value is about 0.99999999977. Rounded to nine digits it would carry into 1, but the
        // printed fraction stops at nines.
        Assert.Equal("0.999999999", new FixConst(0xFFFFFFFF).ToString());
        Assert.Equal(int.MinValue, (int)(FixConst)(-2147483648.0));
        Assert.Throws<OverflowException>(() => (FixConst)2147483648.0);
    }
}
