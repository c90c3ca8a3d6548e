/*
 * Catches unknown operators, roles, tags, states and ids in conditions and filters.
 * CheckConditions and CheckFilters choose the rules by the row's type and hand the names to
 * ExpectRole, ExpectNames or ExpectAll, which report through Expect. They share the known tags in
 * _tags, so FindTags must run over the skills first, or tags that modders invented would be
 * reported as unknown. StatesOf and WithInner flatten the nested effects for that search.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Zorva.Engine;

namespace Game;

// Checks the names and numbers in conditions and filters. Otherwise, a misspelt name would go unnoticed, and the condition would have the
// same result in every battle.
public sealed partial class ConfigCheck
{
    /// <summary>
    /// A copy of the built-in names, so that FindTags can add to it without changing GameTag. Tags
    /// are compared exactly, including upper and lower case.
    /// </summary>
    private readonly HashSet<string> _tags = [.. GameTag.s_aTagNames];

    /// <summary>Collects the tags that states can give to roles. Modders can invent their own, in addition to the built-in ones.</summary>
    private void FindTags(List<SkillBaseMeta> skills)
    {
        // Tags inside auras count too, because StatesOf looks into them: if an aura's effect adds
        // a state with the tag "burning", conditions may use "burning".
        foreach (EffectTagStateMeta state in StatesOf(skills).OfType<EffectTagStateMeta>()) _tags.UnionWith(state.tags);
    }

    private static IEnumerable<EffectStateMeta> StatesOf(IEnumerable<SkillBaseMeta> skills) =>
        skills.SelectMany(skill => skill.actions).SelectMany(action => WithInner(action.effects)).OfType<AddStateEffectMeta>().SelectMany(effect => effect.states);

    /// <summary>Returns the given effects, and the effects of the auras that they create.</summary>
    private static IEnumerable<EffectMeta> WithInner(IEnumerable<EffectMeta> effects) => effects.SelectMany(effect =>
        effect is AddStateEffectMeta states
            ? states.states.OfType<EffectAuraStateMeta>().SelectMany(aura => WithInner(aura.effects)).Prepend(effect)
            : [effect]);

    private void CheckConditions(GameConfig config, List<ConditionMeta> conditions)
    {
        foreach (ConditionMeta row in conditions)
        {
            // Unknown condition types were already reported when the row was loaded.
            if (ConditionManager.Find(row.meta) is not { } kind) continue;
            Expect(kind.Knows(row, Operation.Find(row.op)), row, $"op: {row.meta} doesn't support the operator \"{row.op}\"");
            switch (row.type)
            {
                case ConditionType.PropertyCondition:
                    Expect(row.v1 is "hp" or "energy", row, $"v1: must be \"hp\" or \"energy\", not \"{row.v1}\"");
                    // One percent sign at the end is cut off before parsing: "50%" is read as 50
                    // and passes, while "50.5", "%" and an empty text fail.
                    Expect(IsNumber(row.v2.EndsWith('%') ? row.v2[..^1] : row.v2, out _), row, $"v2: must be a number or a percentage, not \"{row.v2}\"");
                    break;
                case ConditionType.TerrainCondition:
                    // Parsing alone isn't enough, because the cast to the enum accepts any
                    // integer, even one that stands for no terrain type.
                    ExpectAll(row.GetSplitV2(), terrain => IsNumber(terrain, out int type) && Enum.IsDefined((AreaTerrainType)type), row, "v2: unknown terrain type");
                    break;
                case ConditionType.TagCondition:
                    ExpectRole(row.v1, row, "v1");
                    ExpectNames(row.GetSplitV2(), _tags, row, "v2: unknown tag");
                    break;
                case ConditionType.StateTypeCondition:
                    ExpectRole(row.v1, row, "v1");
                    ExpectNames(row.GetSplitV2(), EffectStateManager.s_aEffectStateNames, row, "v2: unknown state");
                    break;
                case ConditionType.IdCondition when row.v1 == IdCondition.Food:
                    // Here, v2 is the id of an item, not of a role. If Get returns null, the
                    // comparison with Food is false, so one message covers both missing ids and
                    // items of another type.
                    Expect(IsNumber(row.v2, out int food) && config.dynamicMetas.Get(food)?.type == DynamicItemType.Food, row, $"v2: no food has the id \"{row.v2}\"");
                    break;
                case ConditionType.IdCondition:
                    ExpectRole(row.v1, row, "v1");
                    Expect(IsNumber(row.v2, out int id) && (config.roleMetas.Has(id) || config.summonMetas.Has(id)), row, $"v2: no role has the id \"{row.v2}\"");
                    break;
            }
        }
    }

    private void CheckFilters(List<FilterMeta> filters)
    {
        // Skips rows whose meta isn't the name of their type, so that they aren't judged by the
        // rules of a type that they don't name.
        foreach (FilterMeta row in filters.Where(row => row.meta == row.type.ToString()))
        {
            IEnumerable<string> names = row.valid.Concat(row.invalid);
            switch (row.type)
            {
                case FilterType.IdFilter: ExpectAll(names, name => IsNumber(name, out _), row, "must be integers, not"); break;
                case FilterType.TagFilter: ExpectNames(names, _tags, row, "unknown tag"); break;
                case FilterType.StateTypeFilter: ExpectNames(names, EffectStateManager.s_aEffectStateNames, row, "unknown state"); break;
                case FilterType.TargetFilter:
                    // An empty list is only reported here, because the loop below then has nothing
                    // to check.
                    Expect(row.valid.Count == 1, row, "valid: must be exactly one role");
                    foreach (string name in row.valid) ExpectRole(name, row, "valid");
                    break;
            }
        }
    }

    private void ExpectRole(string name, object record, string key) =>
        ExpectNames([name], ConditionManager.s_valueConditionTypes, record, $"{key}: unknown role");

    private void ExpectNames(IEnumerable<string> names, IEnumerable<string> known, object record, string problem)
    {
        foreach (string name in names) Expect(known.Contains(name), record, $"{problem} \"{name}\"{NearestName.Offer(name, known)}");
    }

    private void ExpectAll(IEnumerable<string> names, Predicate<string> exists, object record, string problem)
    {
        foreach (string name in names) Expect(exists(name), record, $"{problem} \"{name}\"");
    }

    /// <summary>
    /// Fails on empty texts, decimals and numbers outside the range of int. The number is 0 then,
    /// so callers must look at the result first.
    /// </summary>
    private static bool IsNumber(string text, out int number) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
}
