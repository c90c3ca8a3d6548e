using System;
using System.Collections.Generic;
using System.Numerics;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A skill button, which is also the joystick for aiming the skill. After a short tap, the skill aims automatically. To aim manually, the
/// player holds the button and moves the finger away from the centre.
/// </summary>
public partial class UIJoystick_Skill : UIJoystick
{
    /// <summary>
    /// The ID of the event that triggers the skill. If it is negative, the button is always enabled, even if the skill can't be used.
    /// </summary>
    public int skill_EventID;

    // The events that are sent when a touch starts (KeyDown), in every rendered frame of the touch (KeyProgress), and when it ends (KeyUp).
    public int skill_EventID_KeyDown, skill_EventID_KeyProgress, skill_EventID_KeyUp;

    /// <summary>A symbol that is displayed instead of the joystick's images, for example while the skill can't be used.</summary>
    public SceneObject? skill_GoTexTarget;
    public Button? skill_Button;
    public Picture? skill_texture;

    /// <summary>The maximum deflection of the knob in pixels. It corresponds to the skill's maximum range.</summary>
    public float skill_Radius = 100;

    /// <summary>True if the skill is aimed in a direction.</summary>
    public bool skill_DirTex;

    /// <summary>True if the skill is aimed at a position. The joystick then controls the distance as well as the direction.</summary>
    public bool skill_PosTex;

    // The dead zone as a fraction of skill_Radius. Dir is for skills aimed in a direction, and Pos for skills aimed at a position.
    public float skill_RadiusFactorDir = 0.33333334f;
    public float skill_RadiusFactorPos = 0.2f;

    /// <summary>The maximum duration of a tap in milliseconds.</summary>
    public uint skill_FastModeMS = 150;
    public bool skill_FastMode = true;
    private uint _skill_KeydownMS;

    /// <summary>True from the start of a touch until the player starts aiming.</summary>
    public bool skill_KeyDownHit;
    private bool _skill_DelayKeyDownHit;
    private bool _skill_UpdatePosition;
    public float skill_DirLen;

    /// <summary>True if the cooldown is over, and the role's state and energy allow it to use the skill.</summary>
    public bool skill_Enable;

    /// <summary>
    /// True if the skill can be used now. In addition to <see cref="skill_Enable"/>, the skill's own conditions must be met.
    /// </summary>
    public bool skill_CanUse;
    public string? skill_MsgCannotUse;

    // The remaining fraction of the cooldown: CD after the last logic frame, LastCD after the logic frame before it, and RealCD interpolated
    // for the current rendered frame. SecondCD is the cooldown's total duration in seconds.
    public float skill_CD, skill_LastCD, skill_RealCD, skill_SecondCD;

    public Vector3 skill_InitPos, skill_LastPos;

    /// <summary>The id of the finger that is holding the button, or held it last.</summary>
    public int skill_FingerID = -1;

    protected override void Grow(float growth)
    {
        base.Grow(growth);
        skill_Radius *= growth;
    }

    /// <summary>Ends the current touch without using the skill, for example when a screen covers the battle.</summary>
    public override void Reset()
    {
        if (joystick_KeyDown)
        {
            // While skill_CanUse is false, the event below doesn't use the skill, but only removes the aiming indicator. The next logic
            // frame updates skill_CanUse again.
            skill_CanUse = false;
            sendMessage(skill_EventID_KeyUp, null);
        }
        Forget();
        // Stop repeating the skill now. The next logic frame would also do this, but it may come much later if the battle is paused.
        _strikes = false;
        base.Reset();
        Show(skill_GoTexTarget, false);
    }

    /// <summary>
    /// Sets whether <see cref="skill_KeyDownHit"/> keeps its value when the touch ends. After a tap, the aiming indicator stays visible for
    /// a moment, and still needs this value.
    /// </summary>
    public void DelayKeyDownHit(bool delay) => _skill_DelayKeyDownHit = delay;

    /// <summary>Returns the aimed distance as a fraction of the maximum range, or 0 if the player doesn't aim manually.</summary>
    public float GetSkillDirLen() => skill_FastMode || skill_KeyDownHit ? 0 : skill_DirLen;

    protected void sendMessage(int eventID, ObjectDictionary? param) => GameMain.s_eventManager.Send(eventID, param);

    protected bool isFastMode() => TimeUtil.GetTimeStampMS() - _skill_KeydownMS <= skill_FastModeMS;

    /// <summary>The dead zone as a fraction of the radius. The player only starts aiming when the finger leaves the dead zone.</summary>
    public float DeadZone => skill_PosTex ? skill_RadiusFactorPos : skill_RadiusFactorDir;

    protected override void showTex()
    {
        Show(joystickGoTexBg, true);
        if (skill_DirTex || skill_PosTex) Show(joystickGoTex, true);
    }

    protected override void updateJoystick(IReadOnlyList<Finger> fingers)
    {
        for (int i = 0; i < fingers.Count; i++)
        {
            Finger finger = fingers[i];
            if (finger.Phase == FingerPhase.Began)
            {
                if (joystick_KeyDown || !IsTouchedBy(finger)) continue;
                if (!skill_Enable || !skill_CanUse)
                {
                    if (!BattleKeys.IsKey(finger.Id)) Ask(Vector2.Zero);
                    return;
                }
                Take(finger.Id, finger.Position);
            }
            else if (joystick_KeyDown && finger.Id == skill_FingerID)
            {
                if (finger.Phase is FingerPhase.Moved or FingerPhase.Stationary) Follow(finger.Position);
                else Release();
            }
        }
    }

    private void Take(int finger, Vector2 point)
    {
        Forget();
        _touched = GameLogic.s_logicFrame - HeldBefore;
        skill_DirLen = 0;
        joystick_Position = Vector2.Zero;
        skill_FastMode = joystick_KeyDown = skill_KeyDownHit = true;
        _skill_KeydownMS = TimeUtil.GetTimeStampMS();
        _skill_DelayKeyDownHit = _skill_UpdatePosition = _joystick_Enable = false;
        skill_FingerID = finger;
        Vector2 start = skill_DirTex || skill_PosTex ? _joystickAreaCenter : point;
        skill_InitPos = new Vector3(start, 0);
        setTexPos(true, start, start);
        sendMessage(skill_EventID_KeyDown, null);
        skill_LastPos = new Vector3(point, 0);
    }

    private void Follow(Vector2 point)
    {
        skill_FastMode = isFastMode();
        Vector2 start = new(skill_InitPos.X, skill_InitPos.Y);
        Vector2 way = Vectors.ClampLength(point - start, skill_Radius);
        if (TakesAim(point))
        {
            joystick_Position = Vectors.Normalise(way);
            skill_KeyDownHit = false;
        }
        setTexPos(true, start, start + way);
        sendMessage(skill_EventID_KeyProgress, null);
        skill_LastPos = new Vector3(point, 0);
    }

    private bool TakesAim(Vector2 point)
    {
        if (!skill_DirTex && !skill_PosTex) return true;
        if (skill_FastMode) return false;
        float distance = Vector2.Distance(point, _joystickAreaCenter);
        if (!_skill_UpdatePosition)
        {
            if (!isMoved(point - new Vector2(skill_LastPos.X, skill_LastPos.Y)) || distance <= skill_Radius * DeadZone) return false;
            _skill_UpdatePosition = true;
        }
        if (skill_PosTex) skill_DirLen = Math.Clamp(distance / skill_Radius, 0, 1);
        return true;
    }

    private void Release()
    {
        Vector2 start = new(skill_InitPos.X, skill_InitPos.Y);
        setTexPos(false, start, start);
        bool isUsed = skill_Enable && skill_CanUse && HasBegun && !Queue.IsWaiting;
        if (isUsed) Queue.Request();
        // Prevent the KeyUp event below from using the skill. The next logic frame updates skill_CanUse again.
        else skill_CanUse = false;
        Vector2 aim = skill_KeyDownHit ? Vector2.Zero : joystick_Position * (skill_PosTex ? skill_DirLen * skill_Radius : skill_Radius);
        sendMessage(skill_EventID_KeyUp, null);
        joystick_KeyDown = false;
        if (!isUsed && Ask(aim)) _held = GameLogic.s_logicFrame - _touched;
        if (!_skill_DelayKeyDownHit) skill_KeyDownHit = false;
    }
}
