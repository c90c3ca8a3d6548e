using System;

namespace Game;

/// <summary>
/// Converts between three kinds of angles, all in whole degrees. On the screen, 0 is right and 90 is up. For a role's heading, 0 is +x and
/// 90 is +z. For the yaw of scene objects, 0 is +z, and angles increase clockwise.
/// </summary>
public static class CameraUtil
{
    /// <summary>The heading, in degrees, of a role whose model isn't rotated.</summary>
    public static int s_RoleAngleConst = 90;

    /// <summary>The yaw of the battle's camera. Set when the battle starts.</summary>
    public static int s_CameraAngleConst = 45;

    /// <summary>Converts a screen angle to a role's heading.</summary>
    public static int OpToRoleDeg(int deg) => (deg + s_CameraAngleConst + 360) % 360;

    /// <summary>Converts the yaw of a role's model to a screen angle. The result can be negative.</summary>
    public static int RoleToOpDeg(int deg) => (s_RoleAngleConst - deg - s_CameraAngleConst) % 360;

    public static int CameraToCoordDeg(float deg)
    {
        int whole = (int)Math.Abs(deg);
        return whole <= 180 ? whole : 360 - whole;
    }

    /// <summary>Sets the field of view to the battle's default, increased by <paramref name="attrValue"/> percent.</summary>
    public static void FitCamera(int attrValue)
    {
        if (GameMain.s_cameraController is not { } controller || controller.baseFov == 0) return;
        int fov = controller.baseFov + attrValue * controller.baseFov / 100;
        GameLogic.s_roles.FitCamera(fov, controller.baseFov);
        controller.SetFinalFov(fov);
    }
}
