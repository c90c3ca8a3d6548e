using System;
using System.Collections.Generic;
using System.Numerics;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The button of a skill, which also aims it. A tap leaves the aim to the skill; a finger that stays longer aims as soon as
/// it moves away from the middle.
/// </summary>
public partial class UIJoystick_Skill : UIJoystick
{
    /// <summary>The event that would use the skill; a negative one always can.</summary>
    public int skill_EventID;

    // What is sent when a finger takes the button, for each picture that it stays, and when it leaves.
    public int skill_EventID_KeyDown, skill_EventID_KeyProgress, skill_EventID_KeyUp;

    /// <summary>Shows where the skill can't be used.</summary>
    public SceneObject? skill_GoTexTarget;
    public Button? skill_Button;
    public Picture? skill_texture;

    /// <summary>How far the knob goes: that far, the skill reaches farthest.</summary>
    public float skill_Radius = 100;

    /// <summary>The skill has a direction.</summary>
    public bool skill_DirTex;

    /// <summary>The skill has a place, so also a distance.</summary>
    public bool skill_PosTex;

    // The shares of the radius within which a finger doesn't aim yet.
    public float skill_RadiusFactorDir = 0.33333334f;
    public float skill_RadiusFactorPos = 0.2f;

    /// <summary>So many milliseconds a touch counts as a tap.</summary>
    public uint skill_FastModeMS = 150;
    public bool skill_FastMode = true;
    private uint _skill_KeydownMS;

    /// <summary>The touch hasn't aimed yet.</summary>
    public bool skill_KeyDownHit;
    private bool _skill_DelayKeyDownHit;
    private bool _skill_UpdatePosition;
    public float skill_DirLen;

    /// <summary>The slot has a skill that can be operated.</summary>
    public bool skill_Enable;

    /// <summary>The skill can be used now.</summary>
    public bool skill_CanUse;
    public string? skill_MsgCannotUse;

    // The share of the cooldown that is left: at the last two logic frames, and in this picture. Then its length in seconds.
    public float skill_CD, skill_LastCD, skill_RealCD, skill_SecondCD;

    public Vector3 skill_InitPos, skill_LastPos;

    /// <summary>Which finger holds it, or held it last.</summary>
    public int skill_FingerID = -1;

    protected override void Grow(float growth)
    {
        base.Grow(growth);
        skill_Radius *= growth;
    }

    /// <summary>Lets go without using the skill, as something covers the battle.</summary>
    public override void Reset()
    {
        if (joystick_KeyDown)
        {
            // Else its aim would stay on the ground. The next logic frame tells again whether the skill can be used.
            skill_CanUse = false;
            sendMessage(skill_EventID_KeyUp, null);
        }
        _patience = 0;
        base.Reset();
        Show(skill_GoTexTarget, false);
    }

    /// <summary>Keeps telling that the touch hasn't aimed when it is over: the picture of its aim stays a little longer.</summary>
    public void DelayKeyDownHit(bool delay) => _skill_DelayKeyDownHit = delay;

    /// <summary>How far it aims, as a share of the farthest.</summary>
    public float GetSkillDirLen() => skill_FastMode || skill_KeyDownHit ? 0 : skill_DirLen;

    protected void sendMessage(int eventID, ObjectDictionary? param) => GameMain.s_eventManager.Send(eventID, param);

    protected bool isFastMode() => TimeUtil.GetTimeStampMS() - _skill_KeydownMS <= skill_FastModeMS;

    /// <summary>The share of the radius within which a finger doesn't aim yet.</summary>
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
                if (joystick_KeyDown || !Covers(finger.Position)) continue;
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
        // The next logic frame tells again whether the skill can be used.
        else skill_CanUse = false;
        Vector2 aim = skill_KeyDownHit ? Vector2.Zero : joystick_Position * (skill_PosTex ? skill_DirLen * skill_Radius : skill_Radius);
        sendMessage(skill_EventID_KeyUp, null);
        joystick_KeyDown = false;
        if (!isUsed) Ask(aim);
        if (!_skill_DelayKeyDownHit) skill_KeyDownHit = false;
    }
}
