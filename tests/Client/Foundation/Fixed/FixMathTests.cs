/*
 * Pins down the results of FixMath and the fixed-point vectors, whose numbers carry 16 fraction
 * bits in an int. Many tests compare raw integers, because a difference in the last bit already
 * counts as a change of behaviour. Where a small error is accepted, the result is converted to
 * double and compared with System.Math or a known value within a tolerance. The square root is
 * checked against a slow reference written out here.
 */
using System;
using System.Numerics;
using Game;
using Xunit;

namespace Zorva.Tests;

public class FixMathTests
{
    /// <summary>
    /// Builds a number from its stored bits: 1 &lt;&lt; 16 is one, 0x8000 is a half and 1 is the
    /// smallest step.
    /// </summary>
    private static Fix Raw(int raw) => new(raw);

    // The reference implementation of the square root. Every client must get exactly the same results.
    private static (ulong Root, ulong Before) Newton(ulong n)
    {
        // Starting at 2^25 keeps the estimate above the root for n below 2^50, so it falls until
        // it stops shrinking. For n = 2^50 - 1 it goes from 2^25 to 2^25 - 1 and stops there. From
        // 2^50 upwards the first step does not shrink, so both results stay at 2^25.
        ulong before = 1 << 25, x = 1 << 25;
        while (x != 0)
        {
            ulong next = (n / x + x) / 2;
            // The estimate before the last one is returned as well, because SqrtULongEx is
            // expected to give that coarser value.
            if (next >= x) return (x, before);
            (before, x) = (x, next);
        }
        // Reached for n = 0, where x halves down to zero; the loop condition then prevents a
        // division by zero.
        return (0, 0);
    }

    [Fact]
    public void Square_roots_match_the_reference_implementation_exactly()
    {
        void Check(ulong n)
        {
            var (root, before) = Newton(n);
            Assert.Equal(root, FixMath.SqrtULong(n));
            Assert.Equal(before, FixMath.SqrtULongEx(n));
        }

        var random = new Random(1);
        for (int i = 0; i < 20000; i++)
        {
            ulong root = (ulong)random.Next(1, 1 << 25);
            // A square and the number just below it lie on either side of the point where the
            // whole root changes, so an error of one shows up here.
            Check(root * root - 1);
            Check(root * root);
            // The random shift spreads the inputs over many bit lengths; without it nearly all
            // would be huge.
            Check((ulong)random.NextInt64() >> random.Next(64));
        }
        Check(0);
        Check((1UL << 50) - 1);
        Check(ulong.MaxValue);
    }

    /// <summary>
    /// The raw root is the square root of raw × 65536. For the number 2 that is the root of 2^33,
    /// about 92681.9, which rounds to 92682.
    /// </summary>
    [Theory]
    [InlineData(2 << 16, 92682, 92684)]
    [InlineData(1, 256, 265)]
    [InlineData(4, 512, 531)]
    [InlineData(0, 0, 0)]
    [InlineData(int.MaxValue, 11863283, 11863301)]
    public void Sqrt_rounds_to_the_nearest_value_but_SqrtEx_is_less_accurate(int raw, int root, int coarse)
    {
        Assert.Equal(root, FixMath.Sqrt(Raw(raw)).Raw);
        Assert.Equal(coarse, FixMath.SqrtEx(Raw(raw)).Raw);
    }

    [Theory]
    [InlineData(3, 4, 0, 5)]
    [InlineData(300, 0, 0, 256)]
    [InlineData(0, 0, 0, 0)]
    public void The_length_of_a_vector_is_at_most_256(int x, int y, int z, int length) =>
        Assert.Equal(length, new FixVec3(x, y, z).GetMagnitude());

    /// <summary>
    /// Squares stop at int.MaxValue: 180² = 32400 still fits, but 200² + 181² = 72761 exceeds the
    /// limit of just under 32768. Distance stops at 181, the whole part of that limit's root, so
    /// far objects stay far instead of wrapping round to near ones.
    /// </summary>
    [Theory]
    [InlineData(3, 4, 5, 25 << 16)]
    [InlineData(180, 0, 180, 32400 << 16)]
    [InlineData(200, 0, 181, int.MaxValue)]
    [InlineData(256, 0, 181, int.MaxValue)]
    public void Large_distances_do_not_overflow_to_small_ones(int x, int z, int distance, int square)
    {
        FixVec3 place = new(x, 0, z);
        Assert.Equal(distance, FixMath.Distance(place, FixVec3.Zero).toInt());
        Assert.Equal(square, FixMath.DistanceSQDimXZ(place, FixVec3.Zero).Raw);
    }

    [Fact]
    public void Zero_and_invalid_vectors_normalise_to_zero()
    {
        Assert.Equal(FixVec3.Zero, FixVec3.Zero.Normalize());
        Assert.Equal(FixVec3.Zero, FixVec3.None.Normalize());
        Assert.Equal(FixVec3.Zero, new FixVec3(Fix.None, 0, 0).Normalize());
        Assert.Equal(0, new FixVec2(Fix.None, 0).Normalize().X);
        // The exact parts are 0.6 × 65536 = 39321.6 and 0.8 × 65536 = 52428.8, both rounded to the
        // nearest raw value.
        Assert.Equal(new FixVec3(Raw(39322), Raw(52429), 0), new FixVec3(3, 4, 0).Normalize());
    }

    [Theory]
    [InlineData(30, 32768)]
    [InlineData(45, 46341)]
    [InlineData(-30, -32768)]
    [InlineData(370, 11380)]
    [InlineData(180, 0)]
    public void Sines_of_whole_degrees_match_the_sine_table_exactly(int degrees, int sine) => Assert.Equal(sine, FixMath.Sin(degrees).Raw);

    [Fact]
    public void Sine_and_cosine_are_accurate_over_the_whole_range()
    {
        // The step is about 1.53 degrees, so the angles have varied fractions. Stopping one step
        // short of int.MaxValue keeps the increment from overflowing.
        for (int raw = int.MinValue + 91 * 65536; raw < int.MaxValue - 100003; raw += 100003)
        {
            double angle = raw / 65536.0 * Math.PI / 180;
            // The tolerance is just under two raw steps of 1/65536.
            Assert.Equal(Math.Cos(angle), FixMath.Cos(Raw(raw)).toDouble(), 3e-5);
            Assert.Equal(Math.Sin(angle), FixMath.Sin(Raw(raw)).toDouble(), 3e-5);
        }
    }

    [Fact]
    public void Sine_and_cosine_are_correct_even_for_an_angle_of_32768_degrees()
    {
        // 32768 is one more than a fixed-point number can hold. As 32768 - 91 × 360 = 8 it must
        // act like 8 degrees; wrapped to -32768 it would act like -8 and flip the sine.
        Assert.Equal(FixMath.Cos(8), FixMath.Cos(32768));
        Assert.Equal(FixMath.Sin(8), FixMath.Sin(32768));
        // -32678 + 91 × 360 = 82. This angle lies just below the start of the range that the
        // accuracy test covers.
        Assert.Equal(FixMath.Sin(82), FixMath.Sin(-32678));
    }

    /// <summary>
    /// These are the function's own values, not ideal ones: 90 degrees would be 5898240, but
    /// 5898306 is expected. A more accurate formula would fail here.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 45 << 16)]
    [InlineData(1, -1, 135 << 16)]
    [InlineData(-1, -1, -135 << 16)]
    [InlineData(0, -1, 180 << 16)]
    [InlineData(1, 0, 5898306)]
    [InlineData(1, 2, 1740981)]
    public void Arc_tangents_have_exactly_the_values_that_replays_rely_on(int y, int x, int angle) => Assert.Equal(angle, FixMath.Atan2(y, x).Raw);

    [Fact]
    public void Logarithms_and_powers_are_accurate_to_three_decimal_places()
    {
        Assert.Equal(3, FixMath.Log2(8));
        Assert.Equal(-1, FixMath.Log2(Raw(0x8000)));
        Assert.Equal(103872, FixMath.Log2(3).Raw);
        Assert.Equal(8, FixMath.Pow(2, 3));
        Assert.Equal(0x8000, FixMath.Pow(2, -1).Raw);
        Assert.Equal(92682, FixMath.Pow(2, Raw(0x8000)).Raw);
        Assert.Equal(Fix.One, FixMath.Pow(0, 0));
        Assert.Equal(Math.Exp(1.5), FixMath.Exp(Raw(3 << 15)).toDouble(), 1e-3);
        Assert.Equal(2, FixMath.Log(100, 10).toDouble(), 1e-3);
        Assert.Equal(4, FixMath.Log(81, 3).toDouble(), 1e-3);
    }

    /// <summary>
    /// Round sends halves upwards, so -1.5 becomes -1 and 1.5 becomes 2, while Truncate drops the
    /// fraction and turns both towards zero.
    /// </summary>
    [Theory]
    [InlineData(-0x8000, -1, 0, 0, 0)]
    [InlineData(-3 << 15, -2, -1, -1, -1)]
    [InlineData(3 << 15, 1, 2, 2, 1)]
    public void Numbers_can_be_rounded_in_four_ways(int raw, int floor, int ceiling, int round, int truncated)
    {
        Assert.Equal(floor, FixMath.Floor(Raw(raw)));
        Assert.Equal(ceiling, FixMath.Ceiling(Raw(raw)));
        Assert.Equal(round, FixMath.Round(Raw(raw)));
        Assert.Equal(truncated, FixMath.Truncate(Raw(raw)));
    }

    [Fact]
    public void Math_functions_reject_arguments_outside_their_domain()
    {
        // Unlike a division by zero, which returns zero, these calls throw. Atan2(0, 0) is
        // included because a zero vector has no direction.
        Assert.Throws<ArgumentOutOfRangeException>(() => FixMath.Sqrt(-1));
        Assert.Throws<ArgumentOutOfRangeException>(() => FixMath.Acos(2));
        Assert.Throws<ArgumentOutOfRangeException>(() => FixMath.Log2(0));
        Assert.Throws<ArgumentOutOfRangeException>(() => FixMath.Atan2(0, 0));
    }

    [Fact]
    public void A_fixed_point_position_converts_to_floats_for_views()
    {
        // The raw values stand for 1.5 and -0.25, which a float holds exactly, so the comparisons
        // need no tolerance.
        var place = new FixVec3(Raw(3 << 15), 2, Raw(-1 << 14));
        Assert.Equal(new Vector3(1.5f, 2, -0.25f), place.toVector3());
        Assert.Equal(new Vector3(1.5f, 0, -0.25f), place.toVector3y0());
        Assert.Equal("(1.5, 2, -0.25)", place.GetHashString());
    }
}
