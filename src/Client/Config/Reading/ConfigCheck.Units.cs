using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Game;

// Warns about lengths and speeds that are probably in units instead of hundredths.
public sealed partial class ConfigCheck
{
    /// <summary>A length below this is a mistake, whatever it is for.</summary>
    private const float Tiny = 0.05f;

    /// <summary>The locations and keys of the values that were reported, such as "Config/Roles/Mage.lua: role[id 3]: speed:".</summary>
    private readonly List<string> _inUnits = [];

    /// <summary>
    /// The radius of the smallest role, or 0 if there are no roles. Two roles are always further apart than this, so a skill with a shorter
    /// range hits nobody.
    /// </summary>
    private Fix _smallestRadius;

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

    /// <summary>Warns about a length that is above 0, but shorter than <paramref name="least"/>.</summary>
    private void WarnOfLength(object record, string key, float length, float least) => Warn(length > 0 && length < least, record, InUnits(key, length * 100));

    private void WarnOfRoleSizes(IEnumerable<RoleMeta> roles)
    {
        foreach (RoleMeta role in roles)
        {
            WarnOfLength(role, "radius", role.radius.toFloat(), Tiny);
            WarnOfLength(role, "height", role.height.toFloat(), Tiny);
            WarnOfLength(role, "collect_radius", role.collect_radius.toFloat(), Tiny);
        }
        _smallestRadius = new(roles.Where(role => role.radius.toFloat() >= Tiny).Select(role => role.radius.Raw).DefaultIfEmpty().Min());
    }

    /// <summary>Warns about actions, auras and aiming indicators that are too short to reach another role.</summary>
    private void WarnOfLengths(SkillBaseMeta skill)
    {
        float least = _smallestRadius.toFloat();
        foreach (ActionMeta action in skill.actions)
        {
            WarnOfLength(action, "lockingRange", action.lockingRange.toFloat(), least);
            foreach (RangeMeta range in action.projectile.ranges)
            {
                WarnOfLength(range, "range", range.range.toFloat(), least);
                // The table contains the full height of a rectangle, whose centre can be in front of the role.
                if (range.offset == 0) WarnOfLength(range, "height", 2 * range.height.toFloat(), least);
            }
        }
        foreach (EffectAuraStateMeta aura in StatesOf([skill]).OfType<EffectAuraStateMeta>()) WarnOfLength(aura, "radius", aura.radius.toFloat(), least);
        if (skill is not SkillMeta { op: { } op }) return;
        WarnOfLength(op, "lockingRange", op.lockingRange.toFloat(), least);
        // An indicator at a free position can be small. All others start at the role's centre.
        if (op.typeJoystick == SkillOpJoystickType.Free) return;
        WarnOfLength(op, "radius", op.radius, least);
        WarnOfLength(op, "height", op.height, least);
    }
}
