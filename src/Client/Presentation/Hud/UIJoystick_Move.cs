using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>The joystick for movement. Its centre is wherever a finger first touches its area.</summary>
public class UIJoystick_Move : UIJoystick
{
    public Vector2 move_InitTouchPos;

    /// <summary>ID of the finger that holds the joystick, or -1 if there is none.</summary>
    public int move_FingerID = -1;

    /// <summary>The logic frame in which the current direction was set.</summary>
    private int _since;

    /// <summary>True if the player is pushing the joystick, and a logic frame has already read its current direction.</summary>
    public bool IsSampled => joystick_Position != Vector2.Zero && GameLogic.s_logicFrame > _since;

    protected override void updateJoystick(IReadOnlyList<Finger> fingers)
    {
        for (int i = 0; i < fingers.Count; i++) Follow(fingers[i]);
    }

    private void Follow(in Finger finger)
    {
        if (finger.Phase == FingerPhase.Began)
        {
            // Scripts can move a skill button into this joystick's area. Only a touch on the rest of the area steers then.
            if (!joystick_KeyDown && IsTouchedBy(finger) && (BattleKeys.IsKey(finger.Id) || !BattleKeys.IsOnSkill(GameLogic.s_ui, finger.Position))) Take(finger);
            return;
        }
        if (!joystick_KeyDown || finger.Id != move_FingerID) return;
        if (finger.Phase is FingerPhase.Moved or FingerPhase.Stationary)
        {
            Vector2 way = Vectors.ClampLength(finger.Position - move_InitTouchPos, joystickRadius);
            Vector2 direction = Vectors.Normalise(way);
            if (direction != joystick_Position) _since = GameLogic.s_logicFrame;
            joystick_Position = direction;
            setTexPos(true, move_InitTouchPos, move_InitTouchPos + way);
            return;
        }
        setTexPos(false, move_InitTouchPos, move_InitTouchPos);
        joystick_Position = Vector2.Zero;
        joystick_KeyDown = _joystick_Enable = false;
        move_FingerID = -1;
    }

    private void Take(in Finger finger)
    {
        joystick_Position = Vector2.Zero;
        joystick_KeyDown = true;
        _joystick_Enable = false;
        move_InitTouchPos = finger.Position;
        move_FingerID = finger.Id;
        setTexPos(true, finger.Position, finger.Position);
    }
}
