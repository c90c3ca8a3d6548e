using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// One skill of one role while it is aimed: what the finger on its button means, and the shapes on the ground that show it.
/// The events of the button drive it, and their handlers send what it tells. Nothing that is simulated reads it.
/// </summary>
public partial class RoleOp
{
    private const float Degree = MathF.PI / 180;

    /// <summary>Seconds that a button is held before its aim shows: a mere click shows none.</summary>
    private const float Unseen = 0.1f;

    public OpMeta meta = null!;
    public RoleSkill skill = null!;

    /// <summary>Its button. Only the player's own skills have one.</summary>
    public UIJoystick_Skill uiJoystick = null!;

    /// <summary>A touch is under way, or what it aimed at still shows.</summary>
    public bool opInProcess;

    /// <summary>The shapes stay a little after the touch.</summary>
    public bool opDelayDisable;

    // Where it goes as long as no finger says so: where the role looks, or at whom a tap aims. A yaw, and a distance.
    public float fDirAngleY_Start, fDirLength_Start;

    /// <summary>Where the finger points, in degrees of the screen, or -1.</summary>
    public float fDirAngleY = -1;

    /// <summary>How far it goes, or -1 for a skill without a distance; then the same as a share of the farthest.</summary>
    public float fDirLength = -1, fDirLengthNormal;

    /// <summary>The shapes show that the skill can be used.</summary>
    public bool opEnableMeshes;

    /// <summary>A picture has shown where the last tap went.</summary>
    public bool opHasRender = true;

    // By how much holding the button has made it grow.
    public float opScaleRadius_ByHoldTime = 1, opScaleWidth_ByHoldTime = 1, opScaleHeight_ByHoldTime = 1;
    public float opScaleRangeMin_ByHoldTime = 1, opScaleRangeMax_ByHoldTime = 1;

    private Routine? _showingTap;
    private float _held;

    private Role Role => skill.role;
    private RoleView? View => skill.role.view;
    private float Yaw => View?.GoView is { } picture ? picture.Transform.LocalEuler.Y : 0;
    private bool Aims => uiJoystick.Exists() && (uiJoystick.skill_DirTex || uiJoystick.skill_PosTex);

    public void Init(RoleSkill skill)
    {
        this.skill = skill;
        meta = skill.meta!.op!;
        MakeShapes();
        if (Role.IsPlayer() && GameLogic.s_ui.uiJoystick_Skills[(int)skill.opType] is { } joystick) AttachUIJoystick(joystick);
    }

    public void Refresh(RoleSkill skill)
    {
        Destroy();
        Init(skill);
    }

    public void Destroy()
    {
        _showingTap?.Stop();
        DestroyShapes();
        opInProcess = false;
    }

    /// <summary>Tells a button what it aims.</summary>
    public void AttachUIJoystick(UIJoystick_Skill joystick)
    {
        uiJoystick = joystick;
        joystick.skill_FastModeMS = FastModeMS;
        joystick.skill_CD = joystick.skill_LastCD = 0;
        joystick.skill_DirTex = meta.typeJoystick != SkillOpJoystickType.Fix;
        joystick.skill_PosTex = meta.typeJoystick == SkillOpJoystickType.Free;
        opInProcess = false;
    }

    /// <summary>So many milliseconds a touch counts as a tap.</summary>
    public uint FastModeMS => (uint)(meta.meta?.ms_fast_mode ?? 0);

    public bool IsOpInProcess() => opInProcess;

    /// <summary>The button has been held long enough to show the aim.</summary>
    public bool HasShownAim => _held >= Unseen;

    /// <summary>A finger took the button.</summary>
    /// <param name="enable">Whether the skill can be used.</param>
    public virtual void BeginOp(bool enable)
    {
        // What the last tap still shows would end this touch.
        _showingTap?.Stop();
        disableMeshes();
        opHasRender = true;
        endDelayDisable();
        if (!enable) enableMeshes(false);
        SetSkillOpState(enable);
        fDirAngleY_Start = Yaw;
        fDirAngleY = -1;
        fDirLength_Start = meta.rangeMin;
        fDirLength = -1;
        fDirLengthNormal = 0;
        // A tap may be over before it is held at all.
        Grow(0);
        _held = 0;
        opInProcess = true;
    }

    /// <summary>The finger stays.</summary>
    /// <param name="end">It can't be used at all any more.</param>
    /// <param name="holdTime">In logic frames.</param>
    public virtual void ProcessOp(bool enable, bool end, int holdTime)
    {
        if (end)
        {
            disableMeshes();
            SetSkillOpState(false);
            return;
        }
        Grow(holdTime);
        if (!enable) enableMeshes(false);
        else if (!uiJoystick.skill_FastMode && !opEnableMeshes && HasShownAim) enableMeshes(true);
    }

    private void Grow(int holdTime)
    {
        opScaleRadius_ByHoldTime = ConfigMetaUtil.Op_Radius(meta, holdTime);
        opScaleWidth_ByHoldTime = ConfigMetaUtil.Op_Width(meta, holdTime);
        opScaleHeight_ByHoldTime = ConfigMetaUtil.Op_Height(meta, holdTime);
        opScaleRangeMin_ByHoldTime = ConfigMetaUtil.Op_RangeMin(meta, holdTime);
        opScaleRangeMax_ByHoldTime = ConfigMetaUtil.Op_RangeMax(meta, holdTime);
    }

    /// <summary>The finger left.</summary>
    public virtual void EndOp(bool enable)
    {
        // A press may be over before a picture has read its aim.
        Draw(UpdateAim());
        bool isTap = enable && uiJoystick.skill_FastMode;
        if (isTap) AimByItself();
        if (enable) WindUp();
        if (isTap)
        {
            uiJoystick.DelayKeyDownHit(true);
            opHasRender = false;
            _showingTap = GameMain.s_gameMain!.Run(ShowTap());
            return;
        }
        disableMeshes();
        SetSkillOpState(false);
        startDelayDisable();
        opInProcess = false;
    }

    /// <summary>At the enemy that the skill prefers, or ahead.</summary>
    private void AimByItself()
    {
        int slot = (int)skill.opType;
        if (slot < GameDataCollect.skill_joystick_fast.Length) GameDataCollect.skill_joystick_fast[slot]++;
        Selector.Source(GameLogic.s_roles.All(), true);
        Selector.Enemy(Role.model.TeamID);
        Selector.NotInGrass(1);
        Selector.MaxRange(Role.model.coord, meta.lockingRange);
        Selector.Favorite(Role, meta.favorite, true);
        List<Role> found = Selector.GetSelectedRaw();
        if (found.Count == 0 || found[0].view?.GoHolder is not { } target || View?.GoHolder is not { } own) return;
        Vector3 way = (target.Transform.LocalPosition - own.Transform.LocalPosition) with { Y = 0 };
        fDirLength_Start = way.Length();
        fDirAngleY_Start = Rotations.ToEuler(Rotations.Look(way)).Y;
    }

    private void WindUp()
    {
        if (skill.meta!.actions.Find(static action => !string.IsNullOrEmpty(action.animation)) is { } first)
            View?.WindUp(first.animation!, Aims ? CameraUtil.OpToRoleDeg(GetDirAngle()) : -1);
    }

    /// <summary>Shows for a moment where a tap went.</summary>
    private IEnumerator<Wait?> ShowTap()
    {
        while (!opHasRender) yield return Wait.EndOfFrame;
        if (!opEnableMeshes) enableMeshes(true);
        yield return Wait.Seconds((meta.meta?.ms_show_delay ?? 0) / 1000f);
        disableMeshes();
        SetSkillOpState(false);
        opInProcess = false;
        if (!uiJoystick.Exists()) yield break;
        uiJoystick.DelayKeyDownHit(false);
        uiJoystick.skill_KeyDownHit = false;
    }

    /// <summary>In whole degrees on the screen, or -1 when the skill has no aim.</summary>
    public virtual int GetDirAngle()
    {
        if (!Aims) return -1;
        return uiJoystick.skill_KeyDownHit ? CameraUtil.RoleToOpDeg((int)fDirAngleY_Start) : (int)fDirAngleY;
    }

    /// <summary>In hundredths, or -1.</summary>
    public virtual int GetDirLength()
    {
        if (!Aims) return -1;
        return (int)((uiJoystick.skill_KeyDownHit ? fDirLength_Start : fDirLength) * TerrainParam.s_gridPrecision);
    }

    /// <summary>After each logic frame: tells the button whether it works, and how long it cools down.</summary>
    public void Simulate()
    {
        if (Role.IsPlayer() && uiJoystick.Exists()) RefreshJoystick(uiJoystick);
        if (opDelayDisable) processDelayDisable();
    }

    private void RefreshJoystick(UIJoystick_Skill joystick)
    {
        if (GameLog.s_logEnable && GameLog.IsLogSkill(GameLogType.Skill_NotValidation, Role.id)) joystick.skill_Enable = joystick.skill_CanUse = true;
        else skill.CanTrigger(joystick.skill_EventID, out joystick.skill_Enable, out joystick.skill_CanUse);

        joystick.skill_FramesLeft = skill.FramesLeft();
        joystick.skill_NeedsOnlyTime = skill.NeedsOnlyTime();
        joystick.skill_LastCD = joystick.skill_CD;
        joystick.skill_CD = skill.GetSkillCDPercent();
        joystick.skill_SecondCD = (float)skill.GetSkillRealCD() / GameConst.logicFramesPerSecond;
        // One that begins anew doesn't grow from the old value.
        joystick.skill_LastCD = Math.Max(joystick.skill_LastCD, joystick.skill_CD);
    }

    public void Render(float dt)
    {
        if (uiJoystick.Exists() && Role.IsPlayer() && View is { } view)
            uiJoystick.skill_RealCD = (uiJoystick.skill_CD - uiJoystick.skill_LastCD) * view.Ratio + uiJoystick.skill_LastCD;
        if (!opInProcess) return;
        _held += dt;
        Draw(UpdateAim());
        opHasRender = true;
    }

    /// <summary>Reads the finger. Gives by how many degrees the shapes turn, counter-clockwise seen from above.</summary>
    private float UpdateAim()
    {
        float turn;
        if (Aims)
        {
            turn = MathF.Atan2(uiJoystick.joystick_Position.Y, uiJoystick.joystick_Position.X) / Degree;
            if (turn < 0) turn += 360;
            fDirAngleY = turn;
            turn -= uiJoystick.skill_KeyDownHit ? fDirAngleY_Start : CameraUtil.s_RoleAngleConst - CameraUtil.s_CameraAngleConst;
        }
        else
        {
            fDirAngleY = -1;
            turn = -Yaw;
        }
        UpdateLength();
        turn += 360;
        return turn - 360 * MathF.Truncate(turn / 360);
    }

    public float FarthestDistance => meta.rangeMax * opScaleRangeMax_ByHoldTime;

    private void UpdateLength()
    {
        if (!Aims || !uiJoystick.skill_PosTex)
        {
            fDirLength = -1;
            fDirLengthNormal = 0;
            return;
        }
        float farthest = FarthestDistance;
        float least = Math.Min(meta.rangeMin * opScaleRangeMin_ByHoldTime / farthest, 1);
        bool grows = opScaleRangeMin_ByHoldTime != 1 || opScaleRangeMax_ByHoldTime != 1;
        if (uiJoystick.skill_KeyDownHit && !grows)
        {
            fDirLengthNormal = Math.Clamp(fDirLength_Start / farthest, least, 1);
            fDirLength = fDirLength_Start;
            return;
        }
        fDirLengthNormal = Math.Clamp(uiJoystick.GetSkillDirLen(), least, 1);
        fDirLength = farthest * fDirLengthNormal;
    }

    /// <summary>Shows on the button that it aims, or that it can't.</summary>
    public void SetSkillOpState(bool enable)
    {
        if (!uiJoystick.Exists()) return;
        Show(uiJoystick.joystickGoTex, enable);
        Show(uiJoystick.joystickGoTexBg, enable);
        Show(uiJoystick.skill_GoTexTarget, !enable && meta.meta?.id != (int)SkillOpShowType.None);
    }

    private static void Show(SceneObject? thing, bool shown)
    {
        if (thing.Exists()) thing.Active = shown;
    }
}
