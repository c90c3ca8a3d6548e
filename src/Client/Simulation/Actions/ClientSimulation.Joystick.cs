#pragma warning disable RS0030 // Read on the player's own machine; only whole degrees leave it.
using System;

namespace Game;

public sealed partial class ClientSimulation
{
    /// <summary>Takes one sample of the held joystick: a direction on the screen, or zero to stand.</summary>
    public void ReceiveJoystickMove(float x, float y)
    {
        int degOp = -1, degRole = -1;
        if (x != 0 || y != 0)
        {
            degOp = (int)(Math.Atan2(y, x) * MathUtil.s_Rad2Deg);
            degRole = CameraUtil.OpToRoleDeg(degOp);
        }

        int id = GameLogic.s_roles.playerId;
        AddActionMove(ActionFactory.CreateMoveAction(id, degRole));
        if (IsLog(GameLogType.OP_ReceiveJoystickMove, id))
            Log($"ReceiveJoystickMove: Role id: {id}, Role name: {GameLogic.s_roles.player?.name}, X: {x}, Y: {y}, Deg op: {degOp}, Deg role: {degRole}, Deg const: {CameraUtil.s_CameraAngleConst}");
    }
}
