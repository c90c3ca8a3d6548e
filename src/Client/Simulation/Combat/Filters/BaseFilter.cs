using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Base class for the target filters that config tables can use. Filters are stateless, so there is only one instance of each type.
/// </summary>
public abstract class BaseFilter
{
    /// <param name="triggerRole">The caster.</param>
    public abstract void Filter(FilterMeta fm, ObjectDictionary? cxt, Role? triggerRole, List<Role> targets);
}

/// <summary>
/// Removes dead targets, and targets that match an entry of the "invalid" list. If the "valid" list isn't empty, keeps only targets that
/// match one of its entries.
/// </summary>
public abstract class MatchFilter : BaseFilter
{
    public sealed override void Filter(FilterMeta fm, ObjectDictionary? cxt, Role? triggerRole, List<Role> targets)
    {
        int kept = 0;
        for (int i = 0; i < targets.Count; i++)
        {
            Role role = targets[i];
            if (role.model.Alive && (fm.valid.Count == 0 || MatchesAny(role, fm.valid, triggerRole)) && !MatchesAny(role, fm.invalid, triggerRole))
                targets[kept++] = role;
        }
        targets.RemoveRange(kept, targets.Count - kept);
        // This reversal has no purpose, but existing replays depend on it: the order of the targets determines who is hit first.
        if (fm.valid.Count > 0 != fm.invalid.Count > 0) targets.Reverse();
    }

    protected abstract bool Matches(Role role, string entry, Role? triggerRole);

    private bool MatchesAny(Role role, List<string> entries, Role? triggerRole)
    {
        foreach (string entry in entries)
        {
            if (Matches(role, entry, triggerRole)) return true;
        }
        return false;
    }
}

/// <summary>Filters by the ids that the roles have in this battle, not by their configuration ids.</summary>
public sealed class IdFilter : MatchFilter
{
    protected override bool Matches(Role role, string entry, Role? triggerRole) => int.TryParse(entry, out int id) && role.id == id;
}

/// <summary>Filters by tag. Some tags, such as those for friends and enemies, are relative to the caster.</summary>
public sealed class TagFilter : MatchFilter
{
    protected override bool Matches(Role role, string entry, Role? triggerRole) => role.HasTag(entry, triggerRole);
}

public sealed class StateTypeFilter : MatchFilter
{
    protected override bool Matches(Role role, string entry, Role? triggerRole) => role.HasEffectState(entry);
}

/// <summary>
/// Adds a role from the event's context, for example the attacker, to the targets. The role is added even if it is dead or already a
/// target.
/// </summary>
public sealed class TargetFilter : BaseFilter
{
    public override void Filter(FilterMeta fm, ObjectDictionary? cxt, Role? triggerRole, List<Role> targets)
    {
        if (fm.valid.Count != 1)
        {
            if (GameUtil.IsFirstFault(fm)) GameUtil.LogError("TargetFilter.Filter: TargetFilter valid count must =1 !", GameUtil.CHANNEL_SKILL, true);
        }
        else if (GameMain.s_conditions.GetTarget(fm.valid[0], cxt, fm) is { } role)
        {
            targets.Add(role);
        }
    }
}
