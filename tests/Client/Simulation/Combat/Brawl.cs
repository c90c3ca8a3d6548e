using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Tests;

/// <summary>
/// A fight between two teams of three roles on the first map. They run at each other and use all skills that are ready. Two brawls with
/// the same seed play out identically. The class itself allocates no memory during logic frames, so benchmarks measure only the game's
/// allocations.
/// </summary>
internal sealed class Brawl : Walk
{
    private const int Skills = 3;

    private readonly Random _random;
    private readonly Dictionary<Role, FightAction[]> _presses = [];
    public List<Role> Fighters { get; }

    public Brawl(int seed, GameConfig? tables = null, bool views = false) : base(views: views, tables: tables)
    {
        TellsRoutes = false;
        _random = new Random(seed);
        for (int i = 1; i < 6; i++) AddRole(team: i % 2, skin: i % 3 + 1);
        Fighters = [.. Battle.roles.All()];
        CreateSummons();
        foreach (Role role in Fighters)
        {
            FightAction[] presses = new FightAction[Skills];
            for (int slot = 0; slot < Skills; slot++)
            {
                presses[slot] = new() { type = ActionType.Skill1Use + slot * (ActionType.Skill2Use - ActionType.Skill1Use) };
                presses[slot].@params.AddRange([(int)role.skills[slot]!.meta!.op!.typeJoystick, 0, 0, 0]);
            }
            _presses.Add(role, presses);
            Battle.collision.GetNearLegalPos(16 + role.id, 20 + role.id % 2 * 4, 1, out Fix x, out Fix z);
            Place(role, x, z);
            role.model.BornPos = role.model.Coord;
            Directions[role] = -1;
        }
    }

    /// <summary>Gives each role the creatures that its skills can summon.</summary>
    private void CreateSummons()
    {
        Dictionary<string, int> files = [];
        foreach (SkinMeta skin in Config.skinMetas.All()) Role.LoadResByMeta(files, skin, true);
        Battle.gameRole.LoadRes(files);
        Battle.gameRole.summonPool.Init();
        foreach (Role role in Fighters) role.initSummon();
    }

    /// <summary>Returns tables in which Blade, Archer and Mage have random skills.</summary>
    public static GameConfig RandomTables(int seed)
    {
        RandomRoles roles = new(seed);
        return LoadTables(module => module switch
        {
            "Config.Roles.Blade" => roles.Role("Blade", 1),
            "Config.Roles.Archer" => roles.Role("Archer", 2),
            "Config.Roles.Mage" => roles.Role("Mage", 3),
            _ => null,
        });
    }

    /// <summary>The number of skills used so far.</summary>
    public int Uses { get; private set; }

    /// <summary>Runs a logic frame in which all roles fight.</summary>
    public void Fight()
    {
        Battle.Enter();
        for (int i = 0; i < 6; i++)
        {
            Role role = Fighters[i], enemy = Nearest(role);
            FixVec3 offset = enemy.model.Coord - role.model.Coord;
            int toward = Math.Max(MathUtil.FixVector3toAngle(offset), 0);
            if ((Battle.logicFrame + role.id) % 8 == 0) Directions[role] = (toward + _random.Next(-60, 60) + 360) % 360;
            int slot = _random.Next(Skills);
            if (role.skills[slot]!.IsSkillNotInCD()) Press(role, slot, toward, (offset.GetMagnitude() * 100).toInt());
        }
        Step();
    }

    /// <summary>Ends all skills, as some random skills would never end.</summary>
    public void StopSkills()
    {
        Battle.Enter();
        GameMain.s_triggerManager.Destroy();
        foreach (Role role in Fighters) Battle.actionQuene.CompleteImmediate(role.id);
    }

    /// <summary>Runs logic frames in which no player does anything.</summary>
    public void Rest(int frames)
    {
        foreach (Role role in Fighters) Directions[role] = -1;
        for (int i = 0; i < frames; i++) Step();
    }

    private void Press(Role role, int slot, int degrees, int length)
    {
        FightAction press = _presses[role][slot];
        press.@params[1] = degrees;
        press.@params[2] = length;
        Do(role, press);
        Uses++;
    }

    private Role Nearest(Role role)
    {
        Role? nearest = null;
        for (int i = 0; i < 6; i++)
        {
            Role other = Fighters[i];
            if (other.model.TeamID == role.model.TeamID || !other.model.Alive) continue;
            if (nearest == null || Distance(role, other) < Distance(role, nearest)) nearest = other;
        }
        return nearest ?? Fighters[(role.id + 2) % 6];
    }

    private static Fix Distance(Role one, Role other) => FixMath.DistanceSQDimXZ(one.model.Coord, other.model.Coord);
}
