/*
 * Checks the geometry that scene objects rely on: transforms with parents, conversion between
 * angles and quaternions, vector helpers, random ranges and curves. Most expected values are
 * worked out by hand and compared through AssertNear(), which allows for rounding. Exact equality
 * is used where a result must be reproduced as it was set or must be a clean zero. The tests share
 * no state, and they create scene objects without an engine loop.
 */
using System;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class TransformTests
{
    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.0001f, $"expected {expected}, got {actual}");

    /// <summary>
    /// Angles are in degrees, in the order pitch, yaw, roll. A pitch of 30 gives a forward
    /// direction of (0, -sin 30°, cos 30°), so it points down. At a pitch of -90 the object looks
    /// straight up, whatever its yaw.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 1)]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(30, 0, 0, 0, -0.5f, 0.8660254f)]
    [InlineData(-90, 180, 0, 0, 1, 0)]
    public void Positive_yaw_turns_right_and_positive_pitch_looks_down(float x, float y, float z, float forwardX, float forwardY, float forwardZ)
    {
        Transform t = new SceneObject("o").Transform;
        t.LocalEuler = new(x, y, z);
        AssertNear(new(forwardX, forwardY, forwardZ), t.Forward);
    }

    [Fact]
    public void An_object_that_looks_straight_up_keeps_all_three_rotation_angles()
    {
        SceneObject parent = new("parent") { Transform = { LocalEuler = new(20, 30, 40) } };
        Transform t = new SceneObject("o", parent).Transform;
        t.Euler = new(-90, 180, 30);
        // When an object looks straight up, yaw and roll turn it about the same axis, so the
        // rotation alone can't tell them apart. The angles must still come back as they were set,
        // apart from being brought into the range from 0 to 360: -90 becomes 270 and, below, 370
        // becomes 10.
        Assert.Equal(new(270, 180, 30), t.Euler);
        t.Euler = t.Euler with { Y = 370 };
        Assert.Equal(new(270, 10, 30), t.Euler);
        // Turning the parent changes the child's world rotation, so the angles set before no
        // longer apply. The next line undoes the actual rotation after applying the reported
        // angles: the forward axis must end where it began.
        parent.Transform.LocalEuler = Vector3.Zero;
        AssertNear(Vector3.UnitZ, Vector3.Transform(Vector3.UnitZ, Quaternion.Inverse(t.Rotation) * Rotations.FromEuler(t.Euler)));
    }

    /// <summary>
    /// The angles are compared as plain numbers, so they must come back between 0 and 360: a yaw of
    /// 350 may not return as -10. The rows with a pitch of 90 or 270 have no roll, because there
    /// yaw and roll can't be separated.
    /// </summary>
    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(80, 350, 170)]
    [InlineData(300, 180, 0)]
    [InlineData(90, 40, 0)]
    [InlineData(270, 40, 0)]
    public void Angles_convert_to_a_rotation_and_back(float x, float y, float z)
    {
        Vector3 angles = new(x, y, z);
        Assert.True(Vector3.Distance(angles, Rotations.ToEuler(Rotations.FromEuler(angles))) < 0.05f, Rotations.ToEuler(Rotations.FromEuler(angles)).ToString());
    }

    [Fact]
    public void Objects_move_with_their_parent_and_can_be_positioned_in_world_space()
    {
        SceneObject parent = new("parent") { Transform = { LocalPosition = new(1, 2, 3), LocalEuler = new(0, 90, 0), LocalScale = new(2) } };
        Transform t = new SceneObject("o", parent).Transform;
        t.LocalPosition = new(0, 0, 1);
        // The child's (0, 0, 1) is doubled to (0, 0, 2) by the parent's scale, turned right to (2,
        // 0, 0) and then moved by (1, 2, 3).
        AssertNear(new(3, 2, 3), t.Position);
        AssertNear(new(2, 2, 2), t.Scale);
        parent.Transform.LocalPosition = Vector3.Zero;
        AssertNear(new(2, 0, 0), t.Position);
        t.Position = new(0, 0, 4);
        AssertNear(new(-2, 0, 0), t.LocalPosition);
        AssertNear(Vector3.Zero, Vector3.Transform(t.Position, t.WorldToLocal));
        // A scale of zero can't be undone, so no local position leads to (5, 5, 5). The result
        // must be zero rather than infinite or not a number.
        parent.Transform.LocalScale = Vector3.Zero;
        t.Position = new(5, 5, 5);
        Assert.Equal(Vector3.Zero, t.LocalPosition);
    }

    /// <summary>
    /// The pairs include the awkward cases: directions that aren't of unit length, directions
    /// parallel to the up vector, and an up vector of zero. Looking along them must still work
    /// although "up" gives no usable side axis.
    /// </summary>
    public static readonly TheoryData<Vector3, Vector3> Directions = new()
    {
        { new(0, 0, 1), Vector3.UnitY },
        { new(3, 0, -3), Vector3.UnitY },
        { new(0, 5, 0), Vector3.UnitY },
        { new(0, -5, 0), Vector3.UnitY },
        { new(1, 2, 3), Vector3.Zero },
        { new(0, 0, -1), Vector3.UnitZ },
    };

    [Theory]
    [MemberData(nameof(Directions))]
    public void An_object_can_look_in_any_direction(Vector3 direction, Vector3 up)
    {
        Quaternion q = Rotations.Look(direction, up);
        AssertNear(Vector3.Normalize(direction), Vector3.Transform(Vector3.UnitZ, q));
        AssertNear(Vector3.Normalize(direction), Vector3.Transform(Vector3.UnitX, Rotations.FromTo(Vector3.UnitX, direction)));
        // Opposite directions have no unique axis between them, so FromTo() has to pick one that
        // is perpendicular to both.
        AssertNear(-Vector3.Normalize(direction), Vector3.Transform(Vector3.Normalize(direction), Rotations.FromTo(direction, -direction)));
    }

    [Fact]
    public void A_direction_of_zero_length_causes_no_rotation()
    {
        Assert.Equal(Quaternion.Identity, Rotations.Look(Vector3.Zero));
        Assert.Equal(Quaternion.Identity, Rotations.FromTo(Vector3.Zero, Vector3.UnitX));
    }

    [Fact]
    public void Changing_one_angle_of_a_rotation_keeps_the_others()
    {
        Quaternion q = Rotations.FromEuler(new(10, 20, 30));
        AssertNear(new(50, 20, 30), Rotations.ToEuler(Rotations.WithPitch(q, 50)));
        AssertNear(new(10, 200, 30), Rotations.ToEuler(Rotations.WithYaw(q, 200)));
    }

    [Fact]
    public void Tiny_vectors_count_as_zero_and_long_vectors_can_be_shortened()
    {
        Assert.Equal(Vector2.Zero, Vectors.Normalise(new Vector2(0.000001f, 0)));
        Assert.Equal((new(3, 4), new(0, 2)), (Vectors.ClampLength(new(3, 4), 5), Vectors.ClampLength(new(0, 9), 2)));
        // The amount, 7, is limited to 1, so the result stops at the end value.
        Assert.Equal(Vector3.One, Vectors.Lerp(Vector3.Zero, Vector3.One, 7));
        Assert.Equal((true, false), (Vectors.AlmostEqual(new(0.000001f), Vector3.Zero), Vectors.AlmostEqual(new(0.001f), Vector3.Zero)));
    }

    [Fact]
    public void Random_numbers_stay_within_their_range()
    {
        // For whole numbers the upper limit is excluded, so a range from 0 to 1 can give nothing
        // but 0.
        Assert.Equal(0, LocalRandom.Range(0, 1));
        Assert.All(Enumerable.Range(0, 100), _ => Assert.InRange(LocalRandom.Range(2, 4), 2, 3));
        Assert.All(Enumerable.Range(0, 100), _ => Assert.InRange(LocalRandom.Range(-1f, 1f), -1, 1));
    }

    [Fact]
    public void A_curve_has_exactly_the_same_values_on_every_machine()
    {
        Curve curve = new(new(0, 0), new(0.21f, 0.67f), new(0.5f, 1), new(0.83f, 0.3f), new(1, 0));
        uint bits = 0;
        // Combines the raw bits of 1001 values, so even a difference in the last bit of one value
        // changes the sum. Multiplying by 31 makes the order count too.
        for (int i = 0; i <= 1000; i++) bits = bits * 31 + BitConverter.SingleToUInt32Bits(curve.At(i / 1000f));
        Assert.Equal(1535482647u, bits);
        // Outside its keys, a curve keeps the value of the nearest one, and a curve without keys
        // is 0.
        Assert.Equal((0f, 1f, 0f, 0f), (curve.At(-1), curve.At(0.5f), curve.At(7), new Curve().At(0.5f)));
    }
}
