using System;
using QVEngine.LuaType;

namespace Game;

/// <summary>Base class for the triggers of skills that belong to a role.</summary>
public abstract class TriggerSkillBase(SkillBaseMeta row, int eventID) : Trigger(row, eventID)
{
    /// <summary>
    /// The maximum aiming distance in hundredths of a unit: the diagonal of the largest map. Larger values, which only a modified client
    /// would send, are clamped to it.
    /// </summary>
    private const int FarthestAim = 18000;

    /// <summary>The role whose skill is being triggered.</summary>
    public Role? role => Battle.Current.triggerUses.Current.role;
    public RoleSkillBase? skill => Battle.Current.triggerUses.Current.skill;

    public override bool SetContext(ObjectDictionary cxt)
    {
        base.SetContext(cxt);
        TriggerUse use = Battle.Current.triggerUses.Current;
        use.role = checkRole(use.context);
        use.skill = checkSkill(use);
        return use.role != null && use.skill != null;
    }

    private static Role? checkRole(ObjectDictionary cxt)
    {
        if (!cxt.TryGetInt(EventKey.RoleID, out int id))
        {
            SkillLog.Error("TriggerSkillBase.checkRole: Can not find role id from trigger context !");
            return null;
        }
        Role? role = GameLogic.s_roles.Get(id);
        if (role == null) SkillLog.Error($"TriggerSkillBase.checkRole: Can not find role from trigger context role id: {id}");
        return role;
    }

    private RoleSkillBase? checkSkill(TriggerUse use)
    {
        if (use.role == null)
        {
            SkillLog.Error("TriggerSkillBase.checkSkill: Role trigger is null !");
            return null;
        }
        RoleSkillBase? skill = getSkill(use.role, use.context);
        if (skill == null) SkillLog.Error("TriggerSkillBase.checkSkill: Can not find skill from trigger context !");
        return skill;
    }

    protected abstract RoleSkillBase? getSkill(Role role, ObjectDictionary cxt);

    public override bool CanUseByConditions()
    {
        Role user = role!;
        foreach (ConditionMeta condition in meta.conditions)
        {
            if (GameMain.s_conditions.DoCondition(condition, context, out string reason)) continue;
            // The skill's button asks this in every logic frame, so don't log the answer.
            if (!Battle.Current.triggerUses.Current.isQuestion)
                SkillLog.Write(GameLogType.Skill_ActionCondition, user.id,
                    $"TriggerSkillBase.CanUseByConditions: DoCondition fail: {reason}, Role id: {user.id}, Role name: {user.name}, Logic frame: {GameLogic.s_logicFrame}");
            return Check(false, SkillRefusal.Condition);
        }
        return true;
    }

    public override bool Execute()
    {
        if (skill == null)
        {
            SkillLog.Error("TriggerSkillBase.Execute: No skill in trigger !");
            return false;
        }
        skill.Start(context);
        return true;
    }

    protected bool CanPay() =>
        Check(meta.energy < 1 || role!.model.HasEnergy(meta.energy), SkillRefusal.Energy, GameConst.skill_msg_disable_energy)
        && Check(meta.charge < 1 || role!.model.HasCharge(meta.charge), SkillRefusal.Charge, GameConst.skill_msg_disable_energy);

    protected void Pay()
    {
        if (meta.energy > 0) role!.model.AddEnergy(-meta.energy);
        if (meta.charge > 0) role!.model.AddCharge(-meta.charge, false);
    }

    /// <summary>Checks whether a requirement is met. If it isn't, stores an explanation for the log.</summary>
    /// <param name="whyNot">A static method, so that no delegate is allocated.</param>
    /// <param name="tip">The message for the player, or null if there is none.</param>
    /// <returns>The value of <paramref name="isMet"/>.</returns>
    protected bool Check(bool isMet, Func<TriggerUse, string> whyNot, string? tip = null)
    {
        if (!isMet) Battle.Current.triggerUses.Current.whyNot = whyNot;
        return tip == null ? isMet : Tip(isMet, tip);
    }

    /// <summary>
    /// Sets the message that tells the player why the skill can't be used. The message is empty if <paramref name="can"/> is true.
    /// </summary>
    /// <returns>The value of <paramref name="can"/>.</returns>
    protected bool Tip(bool can, string otherwise)
    {
        role!.SetSkillTip(can ? GameConst.skill_msg_enable : otherwise);
        return can;
    }

    /// <summary>
    /// Turns the role to face the direction in which the player aimed. For freely aimed skills, also sets the target position.
    /// </summary>
    protected void adjustDirection()
    {
        ObjectDictionary cxt = context;
        if (!cxt.ContainsKey(EventKey.SkillOpJSType)) return;
        if (!cxt.TryGetInt(EventKey.SkillDir, out int dir) || !cxt.TryGetInt(EventKey.SkillDirLen, out int length)) return;
        SkillOpJoystickType aim = cxt.Get<SkillOpJoystickType>(EventKey.SkillOpJSType);
        if (aim is SkillOpJoystickType.Dir or SkillOpJoystickType.Free) turnTo(cxt, dir);
        if (aim == SkillOpJoystickType.Free) posTo(cxt, length);
    }

    private void turnTo(ObjectDictionary cxt, int angle)
    {
        if (angle < 0) return;
        role!.model.ChangeFacing(angle);
        cxt.SetInt(EventKey.SkillActualDir, angle);
    }

    private void posTo(ObjectDictionary cxt, int length)
    {
        if (length < 0)
        {
            GameUtil.LogInfo("TriggerSkillBase.posTo: SkillDirLen < 0 with Joystick2 !", GameUtil.CHANNEL_SKILL, true);
            return;
        }
        Fix far = Math.Min(length, FarthestAim);
        cxt[EventKey.SkillFixedPos] = role!.model.coord + role.model.Facing * far / Fix.R;
    }
}
