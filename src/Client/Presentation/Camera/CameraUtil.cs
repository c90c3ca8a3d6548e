using System;

namespace Game;

/// <summary>
/// How angles on the screen, in the arena and of the scene belong together, in whole degrees. On the screen 0 is right
/// and 90 up; a role heads along x at 0 and along z at 90; a yaw of the scene is 0 along z and grows clockwise.
/// </summary>
public static class CameraUtil
{
    /// <summary>Where a role heads whose yaw is 0.</summary>
    public static int s_RoleAngleConst = 90;

    /// <summary>The camera's yaw, from 0 to 180. Each battle's camera sets it.</summary>
    public static int s_CameraAngleConst = 45;

    /// <summary>From the screen to where a role heads.</summary>
    public static int OpToRoleDeg(int deg) => (deg + s_CameraAngleConst + 360) % 360;

    /// <summary>From a yaw to the screen; large yaws give negative degrees.</summary>
    public static int RoleToOpDeg(int deg) => (s_RoleAngleConst - deg - s_CameraAngleConst) % 360;

    public static int CameraToCoordDeg(float deg)
    {
        int whole = (int)Math.Abs(deg);
        return whole <= 180 ? whole : 360 - whole;
    }

    /// <summary>Shows more of the arena, or less: by so many hundredths of the battle's own field of view.</summary>
    public static void FitCamera(int attrValue)
    {
        if (GameMain.s_cameraController is not { } controller || controller.baseFov == 0) return;
        int fov = controller.baseFov + attrValue * controller.baseFov / 100;
        GameLogic.s_roles.FitCamera(fov, controller.baseFov);
        controller.SetFinalFov(fov);
    }
}
