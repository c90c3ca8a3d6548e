using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Handles the aiming of one skill: reads the aim from the skill's button, and shows the aiming indicator on the ground. The simulation
/// never reads the aim from this class, only from the actions that the server sends back.
/// </summary>
public partial class RoleOp
{
    private const float Degree = MathF.PI / 180;

    /// <summary>Seconds for which a button must be held before the aiming indicator appears.</summary>
    private const float Unseen = 0.1f;

    public OpMeta meta = null!;
    public RoleSkill skill = null!;

    /// <summary>The skill's button. Only the local player's skills have one.</summary>
    public UIJoystick_Skill uiJoystick = null!;

    /// <summary>True during a touch. After a tap, it stays true until the aiming indicator disappears.</summary>
    public bool opInProcess;

    /// <summary>
    /// Whether the aiming indicator's shapes stay visible for a while after a touch. Each shape has its own duration. Set at the end of a
    /// touch, unless it was a tap that used the skill. Reset when the next touch starts.
    /// </summary>
    public bool opDelayDisable;

    // The yaw in degrees and the distance of the automatic aim, which is used if the player doesn't aim manually.
    public float fDirAngleY_Start, fDirLength_Start;

    /// <summary>The direction in which the player aims, as a screen angle in degrees, or -1 if the skill isn't aimed.</summary>
    public float fDirAngleY = -1;

    /// <summary>The aimed distance in world units, or -1 if the skill isn't aimed at a position.</summary>
    public float fDirLength = -1;

    /// <summary>The aimed distance as a fraction of the skill's maximum range.</summary>
    public float fDirLengthNormal;

    /// <summary>True while the aiming indicator is visible and its colour shows that the skill can be used.</summary>
    public bool opEnableMeshes;

    /// <summary>
    /// Whether the aiming indicator is up to date. After a tap, this is false until the indicator shows the automatically chosen target.
    /// </summary>
    public bool opHasRender = true;

    // Scale factors for aiming indicators that grow while the skill's button is held.
    public float opScaleRadius_ByHoldTime = 1, opScaleWidth_ByHoldTime = 1, opScaleHeight_ByHoldTime = 1;
    public float opScaleRangeMin_ByHoldTime = 1, opScaleRangeMax_ByHoldTime = 1;

    private Routine? _showingTap;
    private float _held;

    private Role Role => skill.role;
    private RoleView? View => skill.role.view;
    private float Yaw => View?.GoView is { } body ? body.Transform.LocalEuler.Y : 0;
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

    /// <summary>Connects this skill to its button, and configures the button.</summary>
    public void AttachUIJoystick(UIJoystick_Skill joystick)
    {
        uiJoystick = joystick;
        joystick.skill_FastModeMS = FastModeMS;
        joystick.skill_CD = joystick.skill_LastCD = 0;
        joystick.skill_DirTex = meta.typeJoystick != SkillOpJoystickType.Fix;
        joystick.skill_PosTex = meta.typeJoystick == SkillOpJoystickType.Free;
        opInProcess = false;
    }

    /// <summary>The maximum duration of a tap in milliseconds.</summary>
    public uint FastModeMS => (uint)(meta.meta?.ms_fast_mode ?? 0);

    public bool IsOpInProcess() => opInProcess;

    /// <summary>True once the button has been held long enough to show the aiming indicator.</summary>
    public bool HasShownAim => _held >= Unseen;

    /// <summary>Called when a touch on the button starts.</summary>
    /// <param name="enable">Whether the skill can be used.</param>
    public virtual void BeginOp(bool enable)
    {
        // Stop the coroutine of a previous tap. Otherwise, it would hide the aiming indicator during this touch.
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
        // Initialize the scale factors here, because a short tap can end before the first call of ProcessOp.
        Grow(0);
        _held = 0;
        opInProcess = true;
    }

    /// <summary>Called in every rendered frame during a touch.</summary>
    /// <param name="enable">Whether the skill's own conditions are met. Determines the indicator's colour.</param>
    /// <param name="end">Whether to hide the aiming indicator, because the role can't use the skill now, for example during a jump.</param>
    /// <param name="holdTime">Logic frames since the start of the touch.</param>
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

    /// <summary>Called when the touch ends.</summary>
    public virtual void EndOp(bool enable)
    {
        // Update the aim here, too, because a short touch may end before the next frame is rendered.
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

    /// <summary>Aims automatically: at the enemy that the skill prefers, or straight ahead if no enemy is in range.</summary>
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

    /// <summary>After a tap, shows the automatically chosen aim for a moment.</summary>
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

    /// <summary>Returns the direction of the aim on the screen, in whole degrees, or -1 if the skill isn't aimed.</summary>
    public virtual int GetDirAngle()
    {
        if (!Aims) return -1;
        return uiJoystick.skill_KeyDownHit ? CameraUtil.RoleToOpDeg((int)fDirAngleY_Start) : (int)fDirAngleY;
    }

    /// <summary>Returns the aimed distance in hundredths of a unit, or -1 if the skill isn't aimed.</summary>
    public virtual int GetDirLength()
    {
        if (!Aims) return -1;
        return (int)((uiJoystick.skill_KeyDownHit ? fDirLength_Start : fDirLength) * TerrainParam.s_gridPrecision);
    }

    /// <summary>
    /// Called after each logic frame. Updates the button's availability and cooldown, and hides the aiming indicator some time after a touch
    /// has ended.
    /// </summary>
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
        // When a new cooldown starts, display it in full immediately instead of interpolating from the old value.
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

    /// <summary>
    /// Reads the aim from the joystick. Returns the aiming indicator's rotation in degrees, counterclockwise as seen from above.
    /// </summary>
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

    /// <summary>Shows either the joystick for aiming the skill or the skill's target symbol.</summary>
    /// <param name="enable">Whether to show the joystick.</param>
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
