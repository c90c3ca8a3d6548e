using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Explains in the log why a role can't use a skill, with one method for each requirement. They are only called if the log needs them.
/// </summary>
internal static class SkillRefusal
{
    /// <summary>Explains why the current trigger's skill can't be used, after <see cref="Trigger.IsTrue"/> has returned false.</summary>
    public static string Explain()
    {
        TriggerUse use = Battle.Current.triggerUses.Current;
        return use.whyNot?.Invoke(use) ?? "skills of this type never start";
    }

    public static string Death(TriggerUse use) => "the role is dead";

    public static string Movement(TriggerUse use) =>
        use.role!.model.HasState(StateType.Curve) ? "the role is in the air" : "the role is dashing or being pushed";

    public static string Hole(TriggerUse use) => "the role is in a hole";
    public static string Cooldown(TriggerUse use) => $"ready in {use.skill!.skillCD} logic frames";
    public static string Energy(TriggerUse use) => $"needs {use.skill!.meta!.energy} energy, has {use.role!.model.Energy}";
    public static string Charge(TriggerUse use) => $"needs {use.skill!.meta!.charge} charge, has {use.role!.model.Charge}";
    public static string OtherSkill(TriggerUse use) => $"the role is still using {TriggerSkill.FindRunningSkill(use.role!)?.meta?.name}";

    public static string Condition(TriggerUse use)
    {
        ConditionMeta? failed = use.skill!.meta!.conditions.Find(condition => !GameMain.s_conditions.DoCondition(condition, use.context, out _));
        return failed == null ? "a condition isn't met" : "condition not met: " + ConditionManager.Describe(failed, use.context);
    }

    /// <summary>Lists everything that currently prevents the role from using any skill, such as a stun.</summary>
    public static string State(TriggerUse use)
    {
        Role role = use.role!;
        List<string> causes = [];
        foreach ((StateType type, StateRow row) in StateTable.Rows)
        {
            if (role.model.HasState(type) && Array.IndexOf(row.Takes, Gate.Skill) >= 0) causes.Add($"the state {type}");
        }
        if (role.model.GetReviveState() is RoleStateRevive { ProtectedFrames: > 0 and var left }) causes.Add($"the respawn, for {left} more logic frames");
        foreach (BaseComponent component in role.Components)
        {
            if (component is BaseEffectState { PreventsSkills: true } state) causes.Add($"{state.name}, for {state.LeftFrame} more logic frames");
        }
        foreach (Framer timer in GameMain.s_framers.All())
        {
            if (timer.Restrains(role, Gate.Skill)) causes.Add($"a hit or push, for {timer.delayFrame - timer.executedFrame} more logic frames");
        }
        return "the role can't use skills because of " + (causes.Count > 0 ? string.Join("; ", causes) : "a script");
    }
}
