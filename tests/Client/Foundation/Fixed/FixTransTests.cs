/*
 * Checks how FixTrans3 and FixTrans2 combine rotation, scale and translation, by transforming unit
 * vectors and by comparing the printed matrix rows, whose last column is the translation.
 */
using Game;
using Xunit;

namespace Zorva.Tests;

public class FixTransTests
{
    [Fact]
    public void Rotating_around_the_vertical_axis_turns_z_towards_x()
    {
        FixTrans3 turn = FixTrans3.MakeRotationY(90);
        Assert.Equal(-FixVec3.UnitZ, turn * FixVec3.UnitX);
        Assert.Equal(FixVec3.UnitX, turn * FixVec3.UnitZ);
        Assert.Equal(FixVec3.UnitX, FixTrans3.MakeRotationY(30).RotateY(60) * FixVec3.UnitZ);
    }

    [Fact]
    public void A_transform_rotates_around_x_then_y_then_z_and_scales_before_it_moves()
    {
        var placed = new FixTrans3(new FixVec3(5, 6, 7), new FixVec3(2, 3, 4), new FixVec3(90, 90, 90));
        // The three rotations turn the y axis to z, then to x, and then back to y.
        Assert.Equal(new FixVec3(5, 6 + 3, 7), placed * FixVec3.UnitY);
        Assert.Equal(new FixVec3(5, 6, 7), placed * FixVec3.Zero);
        // The x axis turns to -z and gets the z factor 4, so scaling acts after rotation, along
        // the outer axes.
        Assert.Equal("[[0, 0, 2, 5], [0, 3, 0, 6], [-4, 0, 0, 7]]", placed.ToString());
    }

    [Fact]
    public void Scaling_a_transform_also_scales_its_translation()
    {
        Assert.Equal(new FixVec3(2, 0, 0), FixTrans3.MakeTranslation(FixVec3.UnitX).Scale(new FixVec3(2, 2, 2)) * FixVec3.Zero);
        FixTrans2 plane = FixTrans2.MakeTranslation(new FixVec2(1, 2)).Scale(new FixVec2(3, 4)) * FixTrans2.MakeRotation(90);
        // Scaling turns the translation (1, 2) into (3, 8). The rotation on the right acts first,
        // so x becomes y and gets the factor 4.
        Assert.Equal("[[0, -3, 3], [4, 0, 8]]", plane.ToString());
        Assert.Equal("(3, 12)", (plane * FixVec2.UnitX).ToString());
    }
}
