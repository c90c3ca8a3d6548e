using System;
using System.Collections.Generic;
using System.Linq;

namespace Game;

// Warns about lengths and speeds that are in units instead of hundredths, and about times that are in seconds or milliseconds instead of
// logic frames.
public sealed partial class ConfigCheck
{
    /// <summary>
    /// Ranges and distances below this, in hundredths of a unit, must be in units. Even skills that require the roles to touch each other
    /// need more.
    /// </summary>
    private const double Shortest = 10;

    /// <summary>The locations and keys that <see cref="CheckUnit"/> has reported, such as "Config/Roles/Mage.lua: role[id 3]: speed:".</summary>
    private readonly List<string> _inUnits = [];

    /// <summary>Warns about small lengths and speeds with decimals. In hundredths of a unit, nobody needs such precise numbers.</summary>
    internal void CheckUnit(string place, string key, double number)
    {
        if (number == Math.Floor(number) || Math.Abs(number) >= 2) return;
        AddWarning(place, InUnits(key, number));
        _inUnits.Add($"{place}: {key}:");
    }

    /// <summary>
    /// Warns about the speed of a role if it is in units per second, such as 3.6, or in hundredths of a unit per second, such as 360. Nobody
    /// could control a role that runs 100 hundredths per logic frame, which is four times as fast as usual. Decimals above 6 are ignored,
    /// because they usually come from a calculation, such as 24 * 0.35.
    /// </summary>
    internal void CheckRoleSpeed(string place, string key, double speed)
    {
        double perSecond = speed is > 1 and < 6 && speed != Math.Floor(speed) ? speed : speed >= 100 ? speed / 100 : 0;
        if (perSecond == 0) CheckUnit(place, key, speed);
        else AddWarning(place, $"{key}: is in hundredths of a unit per logic frame, {GameConst.logicFramesPerSecond} per second: write {Math.Round(perSecond * 100 / GameConst.logicFramesPerSecond)} for {perSecond:0.##} units per second");
    }

    /// <summary>
    /// Warns about a match whose length is in seconds. Even five minutes would only last for 20 seconds then, too short for any battle.
    /// </summary>
    private void WarnOfMatchLength(MatchMeta match)
    {
        int second = GameConst.logicFramesPerSecond, frames = match.total_frame;
        Warn(frames >= second && frames <= 20 * second, match, $"total_frame: is in logic frames, {second} per second: write {frames * second} for {frames} seconds");
    }

    /// <summary>Warns about times from two minutes on. Times that are longer than any battle mean "forever".</summary>
    internal void CheckTime(string place, string key, int frames)
    {
        int second = GameConst.logicFramesPerSecond;
        if (frames >= 120 * second && frames <= GameLogic.LastFrame) AddWarning(place, $"{key}: is in logic frames, {second} per second: {frames} is {frames / second} seconds");
    }

    private static string InUnits(string key, double number) =>
        $"{key}: is in hundredths of a unit{(key == "speed" ? " per logic frame" : "")}: write {Math.Round(number * 100)} for {Math.Round(number, 2)} unit{(number == 1 ? "" : "s")}";

    private void WarnOfLengths(SkillBaseMeta skill)
    {
        foreach (ActionMeta action in skill.actions)
        {
            WarnOfLength(action, "lockingRange");
            // An action can have a short range in order to select only its caster.
            bool isForItself = action.effects.Count > 0 && action.effects.TrueForAll(static effect => effect.filters.Exists(static filter => filter.valid is ["self"]));
            foreach (RangeMeta range in isForItself ? [] : action.projectile.ranges)
            {
                WarnOfLength(range, "range");
                // The rectangle's centre can be in front of the role.
                if (range.offset == 0) WarnOfLength(range, "height");
            }
            foreach (CurveBulletMeta bullet in action.projectile.bullets.OfType<CurveBulletMeta>().Where(static bullet => !bullet.isFree)) WarnOfLength(bullet, "distance");
            foreach (EffectMeta effect in WithInner(action.effects))
            {
                if (effect is TeleportEffectMeta { isFree: false } or CurveEffectMeta { isFree: false }) WarnOfLength(effect, "distance");
                if (effect is BounceEffectMeta) WarnOfLength(effect, "height");
            }
        }
        foreach (EffectAuraStateMeta aura in StatesOf([skill]).OfType<EffectAuraStateMeta>()) WarnOfLength(aura, "radius");
        if (skill is not SkillMeta { op: { } op }) return;
        foreach (string key in (string[])["lockingRange", "radius", "height"]) WarnOfLength(op, key);
    }

    /// <summary>Warns if a length in a record's table is too short. Ignores it if there is a formula, which replaces it.</summary>
    private void WarnOfLength(object record, string key)
    {
        Dictionary<string, double?> values = _values[record];
        if (values.GetValueOrDefault(key) is > 0 and < Shortest and var length) Warn(!values.ContainsKey("exp_" + key), record, InUnits(key, length));
    }
}
