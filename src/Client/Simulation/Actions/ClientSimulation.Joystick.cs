/*
 * Turns the joystick position into a move action for the local player, mapping the screen angle to
 * the role's direction through CameraUtil, and hands it to AddActionMove, where it replaces a move
 * that is still unsent.
 */
#pragma warning disable RS0030 // Local input. Only whole degrees are sent to the other clients.
using System;

namespace Game;

public sealed partial class ClientSimulation
{
    /// <summary>Processes the position of the movement joystick: a direction on the screen, or (0, 0) to stand still.</summary>
    public void ReceiveJoystickMove(float x, float y)
    {
        int degOp = -1, degRole = -1;
        if (x != 0 || y != 0)
        {
            // The cast truncates toward zero, so 44.7 becomes 44 and -44.7 becomes -44.
            degOp = (int)(Math.Atan2(y, x) * MathUtil.s_Rad2Deg);
            degRole = CameraUtil.OpToRoleDeg(degOp);
        }

        int id = GameLogic.s_roles.playerId;
        AddActionMove(ActionFactory.CreateMoveAction(id, degRole));
        if (IsLog(GameLogType.OP_ReceiveJoystickMove, id))
            Log($"ReceiveJoystickMove: Role id: {id}, Role name: {GameLogic.s_roles.player?.name}, X: {x}, Y: {y}, Deg op: {degOp}, Deg role: {degRole}, Deg const: {CameraUtil.s_CameraAngleConst}");
    }
}
