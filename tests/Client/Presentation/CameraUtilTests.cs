/*
 * Checks the conversions between joystick, role and camera angles for a camera at 45 degrees.
 */
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class CameraUtilTests
{
    [Fact]
    public void Joystick_directions_are_relative_to_the_direction_of_the_camera()
    {
        CameraUtil.s_CameraAngleConst = 45;
        // The camera angle is added and full turns are removed: 315 + 45 gives 0.
        Assert.Equal([45, 0, 44, 135], [CameraUtil.OpToRoleDeg(0), CameraUtil.OpToRoleDeg(315), CameraUtil.OpToRoleDeg(-1), CameraUtil.OpToRoleDeg(90)]);
        // The role's angle is subtracted without wrapping: 45 - 200 = -155.
        Assert.Equal([0, -155], [CameraUtil.RoleToOpDeg(45), CameraUtil.RoleToOpDeg(200)]);
        // The sign is inverted and fractions are cut off: -45.7 gives 45, and -315 + 360 too.
        Assert.Equal([45, 45, 180], [CameraUtil.CameraToCoordDeg(-45.7f), CameraUtil.CameraToCoordDeg(315), CameraUtil.CameraToCoordDeg(180)]);
    }
}
