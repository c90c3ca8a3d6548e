using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Game;

// Warns about lengths and speeds that are probably in units instead of hundredths.
public sealed partial class ConfigCheck
{
    /// <summary>A skill that is meant for others has a longer range than this, even if the roles must touch.</summary>
    private const float ShortestRange = 0.1f;

    /// <summary>The locations and keys of the values that were reported, such as "Config/Roles/Mage.lua: role[id 3]: speed:".</summary>
    private readonly List<string> _inUnits = [];

    private static string InUnits(string key, double number)
    {
        number = Math.Round(number, 2);
        return string.Create(CultureInfo.InvariantCulture, $"{key}: is in hundredths of a unit{(key == "speed" ? " per logic frame" : "")}: write {Math.Round(number * 100)} for {number} unit{(number == 1 ? "" : "s")}");
    }

    /// <summary>
    /// Checks a length or speed as it is written in the table. If a small number has decimals, it is in units. Larger ones may be the result
    /// of a calculation, such as 25 * 0.9.
    /// </summary>
    internal void CheckUnit(string place, string key, double number)
    {
        if (number == Math.Floor(number) || Math.Abs(number) >= (key == "speed" ? 5 : 10)) return;
        _warnings.Add($"{place}: {InUnits(key, number)}");
        _inUnits.Add($"{place}: {key}:");
    }

    /// <summary>Warns about whole numbers that are in units: ranges and aiming indicators that are far too short.</summary>
    private void WarnOfLengths(SkillBaseMeta skill)
    {
        foreach (ActionMeta action in skill.actions)
        {
            WarnOfLength(action, "lockingRange", action.lockingRange.toFloat());
            // An action can have a short range in order to select only its caster.
            if (action.effects.Count > 0 && action.effects.TrueForAll(static effect => effect.filters.Exists(static filter => filter.valid is ["self"]))) continue;
            foreach (RangeMeta range in action.projectile.ranges)
            {
                WarnOfLength(range, "range", range.range.toFloat(), range.nodeRange);
                // The table contains the full height of a rectangle, whose centre can be in front of the role.
                if (range.offset == 0) WarnOfLength(range, "height", 2 * range.height.toFloat());
            }
        }
        foreach (EffectAuraStateMeta aura in StatesOf([skill]).OfType<EffectAuraStateMeta>()) WarnOfLength(aura, "radius", aura.radius.toFloat());
        if (skill is not SkillMeta { op: { } op }) return;
        WarnOfLength(op, "lockingRange", op.lockingRange.toFloat());
        WarnOfLength(op, "radius", op.radius, op.nodeRadius);
        WarnOfLength(op, "height", op.height, op.nodeHeight);
    }

    /// <param name="formula">The formula that replaces the length, or null.</param>
    private void WarnOfLength(object record, string key, float length, ExpressionNode? formula = null) =>
        Warn(formula == null && length is > 0 and < ShortestRange, record, InUnits(key, length * 100));
}
