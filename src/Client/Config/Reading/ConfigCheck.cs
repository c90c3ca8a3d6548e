using System;
using System.Collections.Generic;
using System.Linq;
using QVEngine;

namespace Game;

/// <summary>
/// Finds what is wrong with the tables before anybody plays with them: all that loading tells, keys that nothing reads,
/// and ids and numbers that a battle can do nothing with.
/// </summary>
public sealed partial class ConfigCheck
{
    private readonly List<string> _problems = [];
    private readonly Dictionary<object, string> _places = [];

    private ConfigCheck() { }

    /// <summary>A line for each problem, with file, row and key.</summary>
    /// <param name="assetExists">Tells which assets there are; without it none is looked for.</param>
    public static List<string> Run(LuaState scripts, Predicate<string>? assetExists = null)
    {
        var check = new ConfigCheck();
        var config = new GameConfig();
        var tables = new ConfigManager(config, scripts, check);
        try
        {
            tables.Load();
            tables.loadHoleMetas();
            check.CheckWorld(config);
            check.CheckSkills(config);
            if (assetExists != null) check.CheckAssets(config, assetExists);
        }
        catch (ConfigException e)
        {
            check._problems.Add(e.Message);
        }
        return check._problems;
    }

    internal void Add(string place, string problem) => _problems.Add($"{place}: {problem}");

    internal void Remember(object record, string place) => _places[record] = place;

    private void Expect(bool right, object record, string problem)
    {
        if (!right) Add(_places[record], problem);
    }

    private void ExpectIds<T>(BaseDataManager<T> records, IEnumerable<int> ids, object record, string key) where T : BaseData
    {
        foreach (int id in ids) Expect(records.Has(id), record, $"{key}: there is no id {id}");
    }

    /// <summary>Rows of a list stand in the order of their ids: those with one id would change places.</summary>
    private void ExpectOwnIds<T>(List<T> records) where T : BaseData
    {
        for (int i = 1; i < records.Count; i++) Expect(records[i].id != records[i - 1].id, records[i], "id: another row of the list has it");
    }

    /// <summary>What appears on the map is kept by its name.</summary>
    private void ExpectOwnNames<T>(BaseDataManager<T> records) where T : BaseData
    {
        var names = new HashSet<string>();
        foreach (T record in records.All()) Expect(names.Add(record.name), record, $"name: another row is called \"{record.name}\", too");
    }

    private void CheckWorld(GameConfig config)
    {
        ExpectOwnNames(config.dynamicMetas);
        ExpectOwnNames(config.holeMetas);
        ExpectOwnNames(config.bulletViewMetas);

        foreach (MatchMeta match in config.matchMetas.All())
            Expect(config.modeMetas.GetModeMeta(match.mode_type, match.mode_id) != null, match, "mode_id: there is no such mode");

        foreach (GameModeMeta mode in config.modeMetas.jediModeMetas.All()) ExpectIds(config.skillPassiveMetas, mode.passives, mode, "passives");
        foreach (StarModeMeta mode in config.modeMetas.starModeMetas.All())
        {
            ExpectIds(config.skillPassiveMetas, mode.passives, mode, "passives");
            ExpectIds(config.skillToolMetas, mode.star_skills, mode, "star_skills");
            foreach (StarDropLevelMeta level in mode.listSDM.SelectMany(band => band.listSDLM))
            {
                Expect(level.nodeDropStar != null, level, "exp_dropStar: is needed");
                Expect(config.dynamicMetas.All().Exists(item => item.star_power == level.spValue), level, $"spValue: no star has the power {level.spValue}");
            }
        }

        foreach (RoleMeta role in config.roleMetas.All().Concat(config.summonMetas.All()))
        {
            ExpectIds(config.skillMetas, role.skill, role, "skill");
            ExpectIds(config.skillPassiveMetas, role.passive_skill, role, "passive_skill");
            Expect(role.skill.Count <= 3, role, "skill: a role has three buttons");
            Expect(role.hp_max > 0, role, "hp_max: must be above 0");
            Expect(role.charge_recovery > 0, role, "charge_recovery: must be above 0");
            Expect(role.radius > 0 && role.radius <= 1, role, "radius: must be from 1 to 100, or the role runs through walls");
        }

        foreach (DynamicMeta item in config.dynamicMetas.All())
        {
            if (item.type == DynamicItemType.Role) ExpectIds(config.skinMetas, [item.skin_id], item, "skin_id");
            if (item.type == DynamicItemType.Star) Expect(item.star_power > 0, item, "star_power: must be above 0");
        }
    }

    private void CheckSkills(GameConfig config)
    {
        foreach (SkillMeta skill in config.skillMetas.All().Concat(config.skillToolMetas.All()))
        {
            Expect(skill.type != SkillType.Passive, skill, "type: is needed for a skill with a button");
            Expect(skill.cd >= 5, skill, "cd: must be 5 or more for a skill with a button");
            CheckSkill(config, skill);
            if (skill.op == null) continue;
            ExpectIds(config.skillOpTexMetas, skill.op.listOpTex.Select(texture => texture.texID), skill.op, "tex");
            Expect(skill.op.listOpTex.Count > skill.op.bg_num, skill.op, "tex: one is needed, and one more for each ring of bg_num");
        }
        foreach (SkillBaseMeta skill in config.skillPassiveMetas.All()) CheckSkill(config, skill);
        foreach (SkillBaseMeta skill in config.skillGlobalMetas.All()) CheckSkill(config, skill);
    }

    private void CheckSkill(GameConfig config, SkillBaseMeta skill)
    {
        Expect(skill.events.Count > 0, skill, "events: without one the skill never starts");
        Expect(skill.actions.Exists(action => action.id == 1), skill, "actions: a skill begins with the action of id 1");
        ExpectOwnIds(skill.actions);
        foreach (ActionMeta action in skill.actions)
        {
            foreach (ActionJumpMeta jump in action.nextActions)
                Expect(jump.nextActionId == 0 || skill.actions.Exists(next => next.id == jump.nextActionId), jump, $"nextActionId: there is no action {jump.nextActionId}");
            Expect(action.type == ActionProjectileType.Range || action.projectile.bullets.Count == 0, action, "type: must be Range, or no bullet is fired");
            ExpectOwnIds(action.projectile.bullets);
            foreach (BulletMeta bullet in action.projectile.bullets) CheckBullet(config, bullet);
            CheckEffects(config, action.effects);
        }
    }

    private void CheckBullet(GameConfig config, BulletMeta bullet)
    {
        ExpectIds(config.bulletViewMetas, [bullet.bulletId], bullet, "bulletId");
        Expect(bullet.frame > 0, bullet, "frame: must be 1 or more, or nothing is fired");
        Expect(bullet.splashRadius != Fix.None || bullet.nodeSplashRadius != null, bullet, "splashRadius: without one the bullet hits every role on the map");
        if (bullet is ShiftBulletMeta { phases: { nodeT0: null, nodeT1: null, nodeT2: null } phases })
            Expect(phases.t0 + phases.t1 + phases.t2 > 0, bullet, "t1: the bullet never flies");
    }

    private void CheckEffects(GameConfig config, List<EffectMeta> effects)
    {
        ExpectOwnIds(effects);
        foreach (EffectMeta effect in effects)
        {
            Expect(effect.frame > 0, effect, "frame: must be 1 or more, or it never happens");
            Expect(effect.type is not (EffectType.AddContinuousAreaEffect or EffectType.SkillCdEffect), effect, $"type: {effect.type} does nothing");
            if (effect is SummonEffectMeta summon) ExpectIds(config.summonMetas, [summon.summon_id], summon, "summon_id");
            if (effect is not AddStateEffectMeta states) continue;
            foreach (EffectStateMeta state in states.states)
            {
                Expect(state.duration > 0 || state.nodeDuration != null, state, "duration: must be above 0; 1000000 is for ever");
                if (state is EffectAuraStateMeta aura) CheckEffects(config, aura.effects);
            }
        }
    }
}
