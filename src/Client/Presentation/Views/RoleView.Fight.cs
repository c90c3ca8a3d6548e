using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

// Visual reactions to a role's skills, hits, death and respawn.
public partial class RoleView
{
    /// <summary>The sign of a hit effect's z position, which places the effect in front of the role or behind it.</summary>
    private const int Front = 1, Back = -1;

    /// <summary>
    /// The skill animation that has just started: its name, the seconds since its start, and whether it started in this rendered frame.
    /// Cleared after two rendered frames.
    /// </summary>
    private (string? Name, float Passed, bool IsNew) _skill;

    /// <param name="value">The change in HP; negative for damage.</param>
    public void AddHP(int value, ObjectDictionary? param)
    {
        if (value < 0)
        {
            onHit(false, param);
            // A role that drowns loses far more HP than it can have. The number would only confuse players.
            if (owner.IsPlayer() && -value <= model.MaxHP) ui?.PlayDamage(HpNumFrameType.Self, -value);
        }
        else onRecoverHP();
        ui?.UpdateHp();
        if (param == null || ui == null) return;
        if (param.GetInt(EventKey.RoleHpBarEffectType) == (int)HpBarEffectType.Shine) ui.ShineHp();
        if (value < 0 && !owner.IsPlayer() && param.ContainsKey(EventKey.RoleHpNumFrameType)
            && param.ContainsKey(EventKey.RoleAttackerID) && GameLogic.s_roles.Get(param.GetInt(EventKey.RoleAttackerID)) is { } attacker && attacker.IsPlayer())
        {
            ui.PlayDamage((HpNumFrameType)param.GetInt(EventKey.RoleHpNumFrameType), -value);
        }
    }

    /// <summary>Starts the stumbling animation after a hit from behind.</summary>
    internal void StartTailHit() => animator?.SetRoleAnimInteger(RoleAnimIntegerType.Animation, (int)RoleAnimIntegerAnimationType.Hit);

    // Continues with the role's basic animation, which may have changed during the stumbling animation.
    internal void EndTailHit() => animator?.SetRoleAnimInteger(RoleAnimIntegerType.Animation, (int)animator.animIntegerState);

    /// <param name="isAnim">Whether to play the hit animation.</param>
    public void onHit(bool isAnim, ObjectDictionary? param)
    {
        if (model.EnableNoInterrupt) return;
        if (isAnim) animator?.PlayRoleCommonAnim(RoleAnimCommonType.Hit_01);
        if (param == null || !param.ContainsKey(EventKey.RoleAttackerID)) return;
        if (gfx != null && param.ContainsKey(EventKey.RoleVictimPart)) PlayHit(gfx, (CollisionPart)param.GetInt(EventKey.RoleVictimPart));
        if (GameLogic.s_roles.Get(param.GetInt(EventKey.RoleAttackerID)) is { } attacker) Recoil(attacker);
        SetShineState(1, 0, 0, 0, 0.6f, 1, true, 0.6f);
    }

    private void PlayHit(RoleGfx gfx, CollisionPart part)
    {
        if (!gfx.HasGfx(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Hit_01))) return;
        string name = GameGfx.GetGfxRoleCommonName(part == CollisionPart.Tail ? RoleGfxCommonType.Hit_02 : RoleGfxCommonType.Hit_01);
        int side = part switch { CollisionPart.Tail => Back, CollisionPart.Head => Front, _ => 0 };
        if (gfx.mapGfxStates.TryGetValue(name, out RoleGfxState? effect) && effect.trans.Exists())
        {
            effect.SetGfxPos(effect.trans.LocalPosition with { Z = side * model.RealRadius.toFloat() });
        }
        gfx.PlayGfx(name);
    }

    public void onRecoverHP()
    {
        // A role that has just respawned blinks, to show that it is protected. Don't let the flash for healing replace the blinking.
        if (!model.HasState(StateType.Revive)) SetShineState(0, 1, 0, 0, 0.6f, 1, true, 0.4444f);
    }

    /// <summary>Plays a skill's animation and its visual effects.</summary>
    /// <param name="animPlay">If false, only the visual effects are played.</param>
    public void PlaySkill(string value, bool animPlay, float normalize, float speed)
    {
        if (!animPlay)
        {
            gfx?.PlayOnAnim(value);
            return;
        }
        _skill = (value, 0, true);
        PlayImmediately(value, normalize, speed);
    }

    private void RenderSkill(float dt)
    {
        if (_skill.Name == null) return;
        _skill.Passed += dt;
        if (_skill.IsNew)
        {
            _skill.IsNew = false;
            return;
        }
        animator?.SetAnimSpeed(1);
        _skill = default;
    }

    /// <param name="normalize">The fraction of the animation to skip, from 0 to 1. -1 has the same effect as 0.</param>
    public void PlayImmediately(string name, float normalize, float speed)
    {
        if (string.IsNullOrEmpty(name)) return;
        if (GameLog.s_logEnable && GameLog.IsLogSkill(GameLogType.Skill_Animation, owner.id))
        {
            GameUtil.LogInfo($"RoleView.PlayImmediately: Role id: {owner.id}, Role name: {owner.name}, Animation name: {name}, " +
                $"Animation time: {normalize}, Animation speed: {speed}, Logic frame: {GameLogic.s_logicFrame}", GameUtil.CHANNEL_SKILL, true);
        }
        _windUp = default;
        animator?.PlayAnimByName(name, normalize);
        animator?.SetAnimSpeed(speed);
        gfx?.PlayOnAnim(name);
    }

    public void PlayImmediately(RoleAnimCommonType type, float normalize, float speed)
    {
        animator?.PlayRoleCommonAnim(type, normalize);
        animator?.SetAnimSpeed(speed);
        gfx?.PlayOnAnim(GameAnimation.GetAnimRoleCommonName(type));
    }

    public void StartFly() => animator?.StartFly();
    public void Landing() => animator?.Landing();
    public void EndFly() => animator?.EndFly();

    public void Kill() => animator?.Kill();

    public void Die(HurtType reason)
    {
        ResetScale();
        TurnToFall();
        animator?.Die(reason);
        ui?.ResetBar(RoleUI.BarType.None);
    }

    public void Revive()
    {
        SetInvisible(false);
        SetAlpha(false);
        resetShine();
        animator?.Revive();
        gfx?.Revive();
        ui?.ResetHp();
        SetGrowth(Smallest);
        Face(model.Facing);
        SlerpRotation(1);
        // Otherwise, the camera would fly across the arena to the role's new position.
        if (GameMain.s_cameraController is { } camera && camera.followTarget == GoHolder) camera.JumpToTarget();
    }

    public void Reset()
    {
        SetTopStarVisible(false);
        SetAlpha(false);
        resetShine();
        ui?.SetActive(false);
        animator?.SetRoleAnimInteger(RoleAnimIntegerType.Animation, (int)RoleAnimIntegerAnimationType.Idle);
        animator?.PlayRoleCommonAnim(RoleAnimCommonType.Idle);
    }

    /// <summary>Restarts the basic animation for the role's current state: idle, dead or drowned.</summary>
    public override void ResetAnim()
    {
        animator?.ResetAllRoleAnimTrigger();
        if (model.Alive)
        {
            animator?.PlayRoleCommonAnim(RoleAnimCommonType.Idle);
            return;
        }
        bool isDrowned = model.HasState(StateType.Water);
        animator?.PlayRoleCommonAnim(isDrowned ? RoleAnimCommonType.Swim_Death_01 : RoleAnimCommonType.Death_01);
        gfx?.PlayGfx(GameGfx.GetGfxRoleCommonName(isDrowned ? RoleGfxCommonType.Swim_Death_01 : RoleGfxCommonType.Death_01));
    }
}
