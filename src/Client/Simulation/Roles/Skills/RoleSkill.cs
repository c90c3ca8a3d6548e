using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>An active skill, which players use with a button.</summary>
public class RoleSkill(Role role, SkillOpType opType) : RoleSkillBase(role, (int)opType)
{
    /// <summary>The minimum cooldown of an active skill, in logic frames. Shorter cooldowns are raised to this value.</summary>
    internal const int s_skillCommmonCD = 5;

    // The context for checking whether a skill can be used. Only the client that shows the skill's button runs these checks, so they must
    // not change the contexts that the simulation uses.
    private static readonly ObjectDictionary s_check = new();

    public readonly SkillOpType opType = opType;
    public new SkillMeta? meta { get => (SkillMeta?)base.meta; set => base.meta = value; }

    /// <summary>Shows the skill's aiming indicator. Null if the local player can't see it.</summary>
    public RoleOp? op;

    protected override SkillBaseMeta? getMetaFromID(int id) => GameMain.s_gameConfig.skillMetas.Get(id);

    public override bool Init(int id)
    {
        if (!base.Init(id))
        {
            LogFailure("RoleSkill", "Init failed !");
            return false;
        }
        if (role.view != null && meta!.op is { } aim && (role.IsPlayer() || aim.typeVisible != SkillOpVisibleType.Self))
        {
            op = new RoleOp();
            op.Try(this, static (op, skill) => op.Init(skill));
        }
        return true;
    }

    public override void Destroy()
    {
        base.Destroy();
        op.Try(static op => op.Destroy());
        op = null;
    }

    public override void SetSkillCD(int cd) => skillCD = skillRealCD = cd < s_skillCommmonCD ? s_skillCommmonCD : cd;

    public override void Simulate()
    {
        base.Simulate();
        op.Try(static op => op.Simulate());
    }

#pragma warning disable RS0030 // Visual only.
    public override void Render(float dt) => op.Try(dt, static (op, dt) => op.Render(dt));
#pragma warning restore RS0030

    public override void SetSkillState(bool enable) => op.Try(enable, static (op, enable) => op.SetSkillOpState(enable));

    /// <summary>Returns the event that a bot raises to use the skill, or 0 if bots can't use the skill's slot.</summary>
    public int GetEventID() => (int)(opType switch
    {
        SkillOpType.Skill1 => EventMessageType.Skill_1_Use,
        SkillOpType.Skill2 => EventMessageType.Skill_2_Use,
        SkillOpType.Skill3 => EventMessageType.Skill_3_Use,
        SkillOpType.Skill4 => EventMessageType.Skill_4_Use,
        _ => default,
    });

    /// <summary>Checks whether the skill can be used now.</summary>
    /// <param name="eventID">Only its sign matters: if it is negative, nothing is checked, and both results are true.</param>
    /// <param name="canUseBySelf">Whether the role can act and has enough energy, and the skill's cooldown is over.</param>
    /// <param name="canUseByConditions">Whether canUseBySelf is true, and the conditions in the skill's configuration are also met.</param>
    public void CanTrigger(int eventID, out bool canUseBySelf, out bool canUseByConditions)
    {
        canUseBySelf = eventID < 0 || Ask(static trigger => trigger.CanUseBySelf());
        canUseByConditions = eventID < 0 || canUseBySelf && Ask(static trigger => trigger.CanUseByConditions());
    }

    /// <summary>Returns true if the skill is ready, or only has to wait for energy, its cooldown or the end of another skill.</summary>
    public bool NeedsOnlyTime() => Ask(static trigger => trigger is TriggerSkill skill && skill.NeedsOnlyTime());

    private bool Ask(Func<Trigger, bool> question)
    {
        if (meta == null || getTrigger(meta.id) is not { } trigger) return false;
        s_check.Clear();
        s_check.SetInt(EventKey.RoleID, role.id);
        s_check.SetInt(EventKey.SkillID, meta.id);
        // Use a separate trigger state for this check. An event listener may call this method while another skill is starting, and that
        // skill still needs the current state.
        Nesting<TriggerUse> uses = Battle.Current.triggerUses;
        TriggerUse use = uses.Begin();
        use.isQuestion = true;
        bool answer = trigger.SetContext(s_check) && question(trigger);
        use.isQuestion = false;
        uses.End();
        return answer;
    }

    /// <summary>Explains for the log why the skill can't be used now. Returns null if it can.</summary>
    internal string? ExplainRefusal()
    {
        string? reason = null;
        Ask(trigger =>
        {
            if (!trigger.IsTrue()) reason = SkillRefusal.Explain();
            return true;
        });
        return reason;
    }

    /// <summary>
    /// Returns the number of logic frames until the cooldown is over and the role has enough energy. If the next energy regeneration won't
    /// be enough, returns int.MaxValue.
    /// </summary>
    public int FramesLeft() => Math.Max(skillCD, FramesUntilEnergy(meta!.energy - role.model.Energy));

    private int FramesUntilEnergy(int missing)
    {
        RoleMeta user = role.model.meta;
        if (missing <= 0) return 0;
        if (missing > user.energy_recovery || role.model.GetRecoveryState() is not RoleStateRecovery recovery) return int.MaxValue;
        return user.energy_recovery_cycle - recovery.GetEnergyRecoveryMod();
    }

    protected virtual Trigger? getTrigger(int skillID) => GameMain.s_triggerManager.GetTriggerSkill(skillID);

    public void SendSkillUsed() => role.SendSkillUsed(this);

    /// <summary>Collects the asset files to load for the skill.</summary>
    public static void LoadResByMeta(Dictionary<string, int> mapNames, SkillMeta meta, SkinMeta skin, bool bPlayer, bool bSummon)
    {
        if (meta.hasIcon) GameMain.AddRes(mapNames, GamePath.GetSkillIconPath(meta.id));
        LoadResByMeta(mapNames, meta, skin, bSummon);
        if (meta.op is { meta: not null } aim && (bPlayer || aim.typeVisible != SkillOpVisibleType.Self)) RoleOp.LoadRes(mapNames, meta);
    }
}
