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
    private const int Skills = 3, Slime = 90, Creatures = 3, ClimbJump = 2003, Dive = 2004;

    private readonly Random _random;

    /// <summary>The map object around which a complete fight takes place. Null in other fights.</summary>
    private readonly BaseConfig_Fix? _centre;

    private readonly Dictionary<Role, FightAction[]> _presses = [];
    public List<Role> Fighters { get; }
    public int Seed { get; }

    /// <param name="isComplete">
    /// Whether to play a star battle with all its items, and with neutral creatures, in a random part of the map. The roles then also aim at
    /// random positions, climb and dive. Call <see cref="StartSkills"/> first.
    /// </param>
    public Brawl(int seed, GameConfig? tables = null, bool views = false, bool isComplete = false)
        : base(views: views, tables: tables, prepare: isComplete ? Prepare : null)
    {
        TellsRoutes = false;
        Seed = seed;
        _random = new Random(seed);
        for (int i = 1; i < 6; i++) AddRole(team: i % 2, skin: i % 3 + 1);
        Fighters = [.. Battle.roles.All()];
        if (isComplete)
        {
            Battle.match.ProcessRoles();
            BaseConfig_Fix[] places = [.. Things];
            _centre = places[_random.Next(places.Length)];
            // Some random states give the same tag temporarily.
            foreach (Role role in Fighters) role.AddTag("boss");
        }
        CreateCreatures();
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

    private static void Prepare(Battle battle)
    {
        // Roles enter the water instead of stopping at the shore.
        Arena.Configure(battle, GameModeType.Star, static match => match.direct_in_water = true);
        // All other skills of the roles are random.
        battle.match.modeMeta = new StarModeMeta { passives = [ClimbJump, Dive] };
        GameMain.s_triggerManager.Destroy();
    }

    /// <summary>Creates the neutral creatures, and those that the roles' skills can summon.</summary>
    private void CreateCreatures()
    {
        Dictionary<string, int> files = [];
        foreach (SkinMeta skin in Config.skinMetas.All()) Role.LoadResByMeta(files, skin, true);
        Battle.gameRole.LoadRes(files);
        Load(files);
        Battle.gameRole.summonPool.Init();
        Battle.gameRole.neutralPool.Init();
        foreach (Role role in Fighters) role.initSummon();
        Spawn();
    }

    /// <summary>Replaces the neutral creatures that have died.</summary>
    private void Spawn()
    {
        while (_centre != null && Battle.roles.NeutralCount < Creatures)
        {
            Neutral creature = Battle.gameRole.CreateNeutral(Slime, FreePlace())!;
            GameMain.s_eventManager.Send((int)EventMessageType.RoleGenerateComplete, new() { [EventKey.RoleID] = creature.id });
        }
    }

    /// <summary>Returns a random free position near <see cref="_centre"/>.</summary>
    private FixVec3 FreePlace()
    {
        PosInfo place = new(0, 0, Fix.Ratio(1, 2));
        do (place.x, place.z) = (Near(_centre!.x), Near(_centre.z));
        while (!Battle.collision.IsPosLegal(place, aboveCol: false));
        return new(place.x, 0, place.z);

        Fix Near(Fix at) => Fix.Ratio(Math.Clamp((at * 10).toInt() + _random.Next(-50, 51), 5, 395), 10);
    }

    /// <summary>Returns tables in which Blade, Archer, Mage and Slime have random skills.</summary>
    public static GameConfig RandomTables(int seed)
    {
        RandomRoles roles = new(seed);
        return LoadTables(module => module switch
        {
            "Config.Roles.Blade" => roles.Role("Blade", 1),
            "Config.Roles.Archer" => roles.Role("Archer", 2),
            "Config.Roles.Mage" => roles.Role("Mage", 3),
            "Config.Roles.Slime" => roles.Role("Slime", Slime, "items = {{id = 401, name = 'Slime', type = Game.DynamicItemType.Role, skin_id = 90}},"),
            _ => null,
        });
    }

    /// <summary>The number of skills used so far.</summary>
    public int Uses { get; private set; }

    /// <summary>Runs a logic frame in which all roles fight.</summary>
    public void Fight()
    {
        Battle.Enter();
        Spawn();
        for (int i = 0; i < 6; i++)
        {
            Role role = Fighters[i], enemy = Nearest(role);
            FixVec3 offset = enemy.model.Coord - role.model.Coord;
            int toward = Math.Max(MathUtil.FixVector3toAngle(offset), 0);
            if ((Battle.logicFrame + role.id) % 8 == 0) Directions[role] = (toward + _random.Next(-60, 60) + 360) % 360;
            int slot = _random.Next(Skills);
            int length = (offset.GetMagnitude() * 100).toInt();
            if (_centre != null)
            {
                Leap(role);
                if (_random.Next(3) == 0) (toward, length) = (_random.Next(360), _random.Next(900));
            }
            if (role.skills[slot]!.IsSkillNotInCD()) Press(role, slot, toward, length);
        }
        Step();
    }

    /// <summary>Puts the roles in their part of the map, starts their passive skills, and lets them use the others.</summary>
    public void StartSkills()
    {
        Battle.Enter();
        foreach (Role role in Battle.roles.All())
        {
            FixVec3 place = role.model.BornPos = FreePlace();
            Place(role, place.x, place.z);
        }
        GameMain.s_triggerManager.Init();
        foreach (Role role in Fighters) role.SendReady();
    }

    /// <summary>Ends all skills, as some random skills would never end.</summary>
    public void StopSkills()
    {
        Battle.Enter();
        GameMain.s_triggerManager.Destroy();
        foreach (Role role in Battle.roles.All()) Battle.actionQuene.CompleteImmediate(role.id);
    }

    /// <summary>Runs logic frames in which no player does anything.</summary>
    public void Rest(int frames)
    {
        foreach (Role role in Fighters) Directions[role] = -1;
        for (int i = 0; i < frames; i++) Step();
    }

    /// <summary>Lines up all roles where no terrain affects them, and waits until they stand still.</summary>
    public void LineUp()
    {
        Battle.Enter();
        Spawn();
        int x = 10;
        foreach (Role role in Battle.roles.All()) Place(role, x++, 2);
        Rest(20);
    }

    /// <summary>Presses the button for climbing or diving, if it is shown.</summary>
    private void Leap(Role role)
    {
        if (role.model.GetClimbState()?.body is { } climb) Do(role, ActionType.Climb, climb.cc.id);
        if (role.model.GetDiveState()?.body is { } dive) Do(role, ActionType.Dive, dive.dc.id);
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
