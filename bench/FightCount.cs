using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Game;
using QVEngine.LuaType;

/// <summary>Collects statistics about the roles and their skills over many battles.</summary>
internal sealed class FightCount
{
    // A fight ends when the role takes no damage for this many logic frames.
    private const int Pause = 75;

    private sealed class Skill
    {
        public int Uses, Hits, Damage;
    }

    private sealed class Tally(string name)
    {
        public readonly string Name = name;
        public readonly Skill[] Skills = [new(), new(), new()];
        public int Battles, Wins, Kills, Deaths, Damage, Stars;
        public readonly List<int> Falls = [];
    }

    private readonly SortedDictionary<int, Tally> _roles = [];
    private readonly Dictionary<HurtType, int> _reasons = [];
    private readonly Dictionary<int, (int First, int Last)> _fights = [];

    // The remaining cooldowns by role and slot, and the slot that each role used last. Damage is attributed to the skill in that slot.
    private readonly Dictionary<(int, int), int> _cooldowns = [];
    private readonly Dictionary<int, int> _last = [];

    private readonly SortedDictionary<int, int> _wins = [];

    // The longest time without a hit between roles in each battle, the one in the current battle, and the logic frame of the last hit.
    private readonly List<int> _lulls = [];
    private int _lull, _lastHit;

    private int _battles, _decided, _frames;

    private Tally Of(Role role) => _roles.TryGetValue(role.model.meta.id, out Tally? tally) ? tally : _roles[role.model.meta.id] = new(role.model.meta.name!);

    /// <summary>Call this after loading a battle, before its first logic frame.</summary>
    public void Watch()
    {
        _fights.Clear();
        _cooldowns.Clear();
        _last.Clear();
        (_lull, _lastHit) = (0, GameLogic.s_match.GetPreFrame());
        GameMain.s_eventManager.AddEventListener((int)EventMessageType.RoleDamageHP, Hurt, false);
        GameMain.s_eventManager.AddEventListener((int)EventMessageType.RoleStartDead, Die, false);
    }

    /// <summary>Call this after every logic frame. If the cooldown of a skill has increased, the skill was used.</summary>
    public void Look()
    {
        for (int n = 0; n < GameLogic.s_roles.RoleCount; n++)
        {
            Role role = GameLogic.s_roles.GetByIndex(n)!;
            for (int slot = 0; slot < 3; slot++)
            {
                if (role.skills[slot] is not { } skill) continue;
                if (skill.skillCD > _cooldowns.GetValueOrDefault((role.id, slot)))
                {
                    Of(role).Skills[slot].Uses++;
                    _last[role.id] = slot;
                }
                _cooldowns[(role.id, slot)] = skill.skillCD;
            }
        }
    }

    private void Hurt(ObjectDictionary? about)
    {
        if (about?.GetRole(EventKey.RoleID) is not { } victim) return;
        int now = GameLogic.s_logicFrame;
        _fights[victim.id] = _fights.TryGetValue(victim.id, out var fight) && now - fight.Last < Pause ? (fight.First, now) : (now, now);
        if (about.TryGetInt(EventKey.RoleAttackerID, out int id) && GameLogic.s_roles.Get(id) is { } attacker)
        {
            if (Math.Max(victim.id, id) <= GameLogic.s_roles.RoleCount) EndLull();
            int damage = about.GetInt(EventKey.RoleDamageHP);
            Of(attacker).Damage += damage;
            Of(attacker).Skills[_last.GetValueOrDefault(id)].Damage += damage;
        }
    }

    private void EndLull()
    {
        _lull = Math.Max(_lull, GameLogic.s_logicFrame - _lastHit);
        _lastHit = GameLogic.s_logicFrame;
    }

    private void Die(ObjectDictionary? about)
    {
        if (about?.GetRole(EventKey.RoleID) is not { } victim) return;
        // A role without HP that is in the air or in a hole only dies after landing or leaving the hole, so its DeadReason isn't set yet.
        // Use the cause of its last damage instead.
        HurtType reason = victim.model is { Alive: true, listHurtInfos: [.., var last] } ? last.typeHurt : victim.model.DeadReason;
        _reasons[reason] = _reasons.GetValueOrDefault(reason) + 1;
        if (reason == HurtType.RoleAttack && _fights.TryGetValue(victim.id, out var fight)) Of(victim).Falls.Add(GameLogic.s_logicFrame - fight.First);
    }

    /// <summary>Call this at the end of a battle, before leaving it.</summary>
    public void Add(BaseMode mode, int frames)
    {
        EndLull();
        _lulls.Add(_lull);
        _battles++;
        _frames += frames;
        int result = mode.GetResult();
        int? team = mode is not StarMode match ? GameLogic.s_roles.winner?.model.TeamID : result == 0 ? null : result > 0 ? match.mainTeam.id : match.enemyTeam.id;
        if (team is { } winner)
        {
            _decided++;
            _wins[winner] = _wins.GetValueOrDefault(winner) + 1;
        }
        foreach (Role role in GameLogic.s_roles.All())
        {
            if (role.id > GameDataCollect.player_data.Length) continue;
            GameRoleData data = GameDataCollect.GetPlayerDataByIndex(role.id - 1);
            Tally tally = Of(role);
            tally.Battles++;
            tally.Kills += data.kill;
            tally.Deaths += data.death;
            tally.Stars += data.star_commit;
            bool won = mode is StarMode stars ? result != 0 && (result > 0) == (role.model.TeamID == stars.mainTeam.id) : GameLogic.s_roles.winner == role;
            if (won) tally.Wins++;
            for (int i = 0; i < tally.Skills.Length; i++) tally.Skills[i].Hits += data.skill_hit[i];
        }
    }

    public void Print()
    {
        if (_battles == 0) return;
        Write($"\n{_decided} of {_battles} battles have a winner, after {_frames / 15f / _battles:0} s; deaths: {string.Join(", ", _reasons.Select(reason => $"{reason.Value} {reason.Key}"))}");
        Write($"won by {string.Join(", ", _wins.Select(wins => string.Create(CultureInfo.InvariantCulture, $"team {wins.Key}: {100f * wins.Value / _battles:0.0} %")))}");
        _lulls.Sort();
        Write($"longest time without a fight: {_lulls[_lulls.Count / 2] / 15f:0} s in half of the battles, {_lulls[_lulls.Count * 9 / 10] / 15f:0} s in one of ten");
        Write($"role      wins %  kills  deaths  damage  stars   falls in s (5, 50, 95 %)   uses, hits and damage of its skills, for each battle");
        foreach (Tally tally in _roles.Values.Where(tally => tally.Battles > 0))
        {
            float each = tally.Battles;
            tally.Falls.Sort();
            string skills = string.Join("  ", tally.Skills.Select(skill => string.Create(CultureInfo.InvariantCulture, $"{skill.Uses / each,5:0.0} {Share(skill),5} {skill.Damage / each,5:0}")));
            Write($"{tally.Name,-8} {100 * tally.Wins / each,6:0}  {tally.Kills / each,5:0.0}  {tally.Deaths / each,6:0.0}  {tally.Damage / each,6:0}  {tally.Stars / each,5:0.00}   {Fall(tally, 5),5:0.0} {Fall(tally, 50),5:0.0} {Fall(tally, 95),5:0.0}            {skills}");
        }
    }

    /// <summary>Returns the percentage of uses that hit, or "-" if none did. Some skills aren't meant to hit, such as shields.</summary>
    private static string Share(Skill skill) => skill.Hits == 0 || skill.Uses == 0 ? "-" : $"{100 * skill.Hits / skill.Uses} %";

    private static float Fall(Tally tally, int percent) => tally.Falls.Count == 0 ? 0 : tally.Falls[tally.Falls.Count * percent / 100] / 15f;

    private static void Write(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));
}
