/*
 * Looks up a filter by the name in fm.meta and lets it edit the caller's target list in place.
 */
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>Applies the target filters of effects.</summary>
public sealed class FilterManager
{
    /// <summary>
    /// The keys are the enum members' names, and the lookup is case-sensitive, so fm.meta must
    /// match one exactly.
    /// </summary>
    private static readonly Dictionary<string, BaseFilter> s_filters = new()
    {
        [nameof(FilterType.IdFilter)] = new IdFilter(),
        [nameof(FilterType.TagFilter)] = new TagFilter(),
        [nameof(FilterType.TargetFilter)] = new TargetFilter(),
        [nameof(FilterType.StateTypeFilter)] = new StateTypeFilter(),
    };

    public void Init()
    {
        // This only logs the types; DoFilter works without it.
        for (FilterType type = 0; type < FilterType.Count; type++)
            GameUtil.LogInfo($"FilterManager.createFilter: Filter Type: {type}, Value: {(int)type}", GameUtil.CHANNEL_SKILL, true);
    }

    /// <param name="trigger">The caster.</param>
    public void DoFilter(FilterMeta fm, ObjectDictionary? cxt, Role? trigger, List<Role> targets)
    {
        // The null check comes first because TryGetValue throws on a null key. A null or unknown
        // name leaves the targets unchanged.
        if (fm.meta != null && s_filters.TryGetValue(fm.meta, out BaseFilter? filter)) filter.Filter(fm, cxt, trigger, targets);
        else if (GameUtil.IsFirstFault(fm)) GameUtil.LogError("FilterManager.DoFilter: Can not find filter: " + fm.meta, GameUtil.CHANNEL_SKILL, true);
    }
}
