using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Roles meet every kind of ground of the first map, without a window.</summary>
public sealed class WalkTests
{
    private static Fix Half => Fix.Ratio(1, 2);

    [Fact]
    public void A_role_that_keeps_pushing_climbs_a_ledge_and_drops_down_behind_it()
    {
        using Walk walk = new();
        CollideConfig_Fix ledge = walk.Collider("Ledge");
        walk.Role.AddTag(TagType.Climb);
        walk.PlaceWestOf("Ledge").Steer(0, StateType.HighLand);
        Assert.Equal(ledge.f_heightClimb, walk.Role.model.Coord.y);
        walk.Steer(0, () => !walk.Role.model.HasState(StateType.HighLand));
        Assert.True(walk.Role.model.Coord.x > ledge.x + ledge.w);
        Assert.Equal(0, walk.Role.model.NextCoord.y);
    }

    [Fact]
    public void A_role_without_the_knack_slides_along_a_ledge()
    {
        using Walk walk = new();
        walk.PlaceWestOf("Ledge").Steer(20, 60);
        Assert.False(walk.Role.model.HasState(StateType.HighLand));
        Assert.True(walk.Role.model.Coord.x > walk.Find("Ledge").x);
    }

    [Fact]
    public void A_strong_role_runs_through_a_crate_that_then_is_open_for_all()
    {
        using Walk walk = new(views: true);
        CollideConfig_Fix crate = walk.Collider("Crate");
        walk.PlaceWestOf("Crate").Steer(0, 20);
        Assert.True(walk.Role.model.Coord.x < crate.x);
        Assert.Equal((0, true), (crate.hurtTimes, crate.cc.goConfig!.Active));

        walk.Role.model.EnableDestroyCollider = crate.cc.firmness;
        walk.Steer(0, () => crate.hurtTimes == 1);
        Assert.Equal((true, false, true, false), (crate.isWork, crate.cc.goConfig.Active, crate.cc.goHurt!.Active, crate.cc.goRuin!.Active));
        walk.Steer(0, () => !crate.isWork);
        Assert.Equal((false, true), (crate.cc.goHurt.Active, crate.cc.goRuin.Active));

        Role weak = walk.AddRole();
        walk.Place(weak, crate.x - 2, crate.z);
        walk.Directions[weak] = 0;
        walk.Wait(() => weak.model.Coord.x > crate.x + 1);
    }

    [Fact]
    public void A_role_stops_at_the_shore()
    {
        using Walk walk = new();
        BaseConfig_Fix water = walk.Find("Water");
        walk.Place(water.x, water.z - 3).Steer(90, 60);
        Assert.False(walk.Role.model.HasState(StateType.Water));
        Assert.True(walk.Role.model.Coord.z <= water.z - water.h);
        Assert.True(walk.Role.model.Coord.z > water.z - water.h - Half);
    }

    [Fact]
    public void Where_the_match_lets_it_a_role_jumps_into_the_water_and_drowns_unless_it_swims()
    {
        using Walk walk = new(rules: match => match.direct_in_water = true);
        Role swimmer = walk.AddRole();
        swimmer.AddTag(TagType.Swim);
        BaseConfig_Fix water = walk.Find("Water");
        walk.Place(water.x, water.z - 2).Place(swimmer, water.x + 1, water.z - 2);
        walk.Directions[swimmer] = 90;
        walk.Steer(90, StateType.Water);
        walk.Wait(() => swimmer.model.HasState(StateType.Water));
        walk.Directions.Clear();
        Assert.Equal(walk.Role.model.meta.speed * Fix.Ratio(2, 10), walk.Role.model.Speed);
        walk.Wait(() => walk.Role.model.HasState(StateType.Dead), walk.Match.drown_frame);
        Assert.True(swimmer.model.Alive);

        walk.Directions[swimmer] = 90;
        walk.Wait(() => !swimmer.model.HasState(StateType.Water) && !swimmer.model.HasState(StateType.Curve));
        Assert.True(swimmer.model.Coord.z > water.z + water.h);
    }

    [Fact]
    public void A_role_walks_over_a_bridge_which_knows_who_stands_on_it()
    {
        using Walk walk = new();
        BaseConfig_Fix bridge = walk.Find("Bridge");
        HashSet<int> onIt = walk.Battle.bridges.listBridges[0].roles;
        walk.Place(bridge.x, bridge.z - 3).Steer(90, () => walk.Role.model.Coord.z >= bridge.z);
        Assert.Equal(bridge.heightY, walk.Role.model.Coord.y);
        Assert.Equal([walk.Role.id], onIt);
        walk.Steer(90, () => walk.Role.model.Coord.z > bridge.z + 3);
        Assert.Empty(onIt);
        Assert.Equal(0, walk.Role.model.NextCoord.y);
    }

    [Fact]
    public void Grass_hides_a_role_from_the_other_team_until_it_is_hit_or_leaves()
    {
        using Walk walk = new(views: true);
        Role enemy = walk.AddRole(team: 1);
        BaseConfig_Fix grass = walk.Find("Grass");
        walk.Place(grass.x - grass.w - 5, grass.z).Place(enemy, grass.x - grass.w - Half, grass.z);
        walk.Directions[enemy] = 0;
        walk.Wait(() => enemy.view!.state.IsInGrass);
        Assert.NotEmpty(walk.Battle.grass.mapGrassShake.Values.SelectMany(tufts => tufts));
        walk.Directions.Clear();

        enemy.model.GetGrassState()!.SetVisibleFromAttack(true);
        walk.Wait(2);
        Assert.False(enemy.view!.state.IsInGrass);
        walk.Wait(3 * GameConst.logicFramesPerSecond);
        Assert.True(enemy.view.state.IsInGrass);

        // Whoever stands close by in the same patch sees it.
        walk.Place(enemy.model.Coord.x, enemy.model.Coord.z - 1).Steer(90, 3);
        Assert.False(enemy.view.state.IsInGrass);

        walk.Directions[enemy] = 180;
        walk.Wait(() => enemy.model.GetGrassState() == null);
        Assert.False(enemy.view.state.IsInGrass);
    }

    [Fact]
    public void Grass_that_a_role_squashes_grows_again()
    {
        using Walk walk = new();
        walk.Role.model.StartSquash(10);
        Dictionary<int, GrassManager.Main> flat = walk.Battle.grass.mapGrassFlaser[walk.Config.listGrasses[0].gc.id];
        BaseConfig_Fix grass = walk.Config.listGrasses[0];
        walk.Place(grass.x, grass.z + grass.h + Half).Steer(270, () => walk.Role.model.Coord.z < grass.z - grass.h - 1);
        Assert.NotEmpty(flat);
        Assert.False(walk.Role.model.HasState(StateType.Grass));
        walk.Wait(() => flat.Count == 0, 40);
    }

    [Fact]
    public void A_role_travels_from_one_hole_to_the_other()
    {
        using Walk walk = new();
        FixVec3 from = walk.Battle.holes.GetByIndex(0)!.info.coord, to = walk.Battle.holes.GetByIndex(1)!.info.coord;
        walk.Place(from.x - 2, from.z).Steer(0, StateType.Hole);
        Assert.True(walk.Role.model.Coord.y < 0);
        walk.Wait(() => !walk.Role.model.HasState(StateType.Hole) && !walk.Role.model.HasState(StateType.Curve), 400);
        Assert.True(CollisionUtil.CheckCircleCollision(walk.Role.model.Coord, to, 1, 1));
        Assert.Equal(0, walk.Role.model.NextCoord.y);
        Assert.Empty(walk.Battle.holes.GetByIndex(0)!.roles);
    }

    [Theory, InlineData("Climb", StateType.Climb, ActionType.Climb, EventMessageType.RoleUseClimb), InlineData("Dive", StateType.Dive, ActionType.Dive, EventMessageType.RoleUseSwim)]
    public void The_button_of_a_place_reaches_every_client_as_an_event(string place, StateType state, ActionType action, EventMessageType used)
    {
        using Walk walk = new();
        int heard = 0;
        GameMain.s_eventManager.AddEventListener(used, data => heard = data!.GetInt(EventKey.RoleID), false);
        walk.PlaceOn(place).Steer(0, 2);
        Assert.False(walk.Role.model.HasState(state));

        walk.Role.model.EnableClimb = walk.Role.model.EnableSwim = true;
        walk.PlaceOn(place).Steer(0, state, 3);
        int id = walk.Role.model.GetClimbState()?.body!.cc.id ?? walk.Role.model.GetDiveState()!.body!.dc.id;
        walk.Do(walk.Role, action, id).Step();
        Assert.Equal(walk.Role.id, heard);
        walk.Steer(180, () => !walk.Role.model.HasState(state));
    }

    [Fact]
    public void A_full_star_is_committed_in_the_roles_own_victory_area_only()
    {
        using Walk walk = new();
        List<int> committed = [];
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleStarCommit, data => committed.Add(data!.GetInt(EventKey.RoleID)), false);
        Role other = walk.AddRole(team: 1);
        BaseConfig_Fix home = walk.Find("Victory");
        RoleModel.s_StarTransValue = 100;
        foreach (Role role in (Role[])[walk.Role, other])
        {
            role.model.SetStarPower(RoleModel.s_StarTransValue);
            walk.Place(role, home.x - home.r - 1, home.z);
            walk.Directions[role] = 0;
        }
        for (int i = 0; i < 30; i++) walk.Step();
        Assert.Equal([walk.Role.id], committed);
    }

    [Fact]
    public void The_same_steering_gives_the_same_battle_with_and_without_pictures()
    {
        using Walk seen = new(views: true, rules: match => match.direct_in_water = true), unseen = new(rules: match => match.direct_in_water = true);
        Crowd(seen);
        Crowd(unseen);
        for (int frame = 0; frame < 1500; frame++)
        {
            Wander(seen, frame);
            Wander(unseen, frame);
            seen.Step();
            seen.Render(1 / 30f);
            unseen.Step();
            if (!seen.Battle.lockstep.hashes.SequenceEqual(unseen.Battle.lockstep.hashes))
                Assert.Fail($"Frame {frame}:\n{State(seen)}\n{State(unseen)}");
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Wherever_roles_run_they_stay_on_the_map_and_out_of_walls_and_can_do_everything_again_afterwards(bool swims)
    {
        using Walk walk = new(rules: match => match.direct_in_water = swims);
        Crowd(walk);
        for (int frame = 0; frame < 5000; frame++)
        {
            Wander(walk, frame);
            walk.Step();
            foreach (Role role in walk.Directions.Keys) AssertFree(walk, role);
        }
    }

    private static readonly StateType[] s_binding =
        [StateType.Curve, StateType.Shift, StateType.HighLand, StateType.Hole, StateType.Water, StateType.Dead, StateType.Revive];

    private static void AssertFree(Walk walk, Role role)
    {
        RoleModel model = role.model;
        if (s_binding.Any(model.HasState)) return;
        string who = $"Frame {walk.Battle.logicFrame}: {role.name} at {model.NextCoord}";
        Assert.True(model is { EnableMoveCount: 0, EnableReceiveLeftJoystickOperationCount: 0, EnableSkillCount: 0, EnableDeadCount: 0, EnableFoodCount: 0, EnableStarCount: 0 },
            who + " can't do everything.");
        Assert.True(CollisionUtil.CheckBorder(model.NextCoord, out _, out _), who + " is off the map.");
        PosInfo place = new(model.NextCoord.x, model.NextCoord.z, model.RealRadius - Fix.Ratio(1, 100));
        foreach (CollideConfig_Fix col in walk.Config.listCollides)
        {
            bool isBreaking = col.cc.firmness > 0 && model.EnableDestroyCollider >= col.cc.firmness;
            if (col.isWork && !isBreaking) Assert.False(walk.Battle.collision.IsCoverCol(place, col), $"{who} is in {col.cc.nameGO}.");
        }
    }

    /// <summary>Six roles of two teams: some climb, some break things, one flattens grass.</summary>
    private static void Crowd(Walk walk)
    {
        for (int i = 1; i < 6; i++) walk.AddRole(team: i % 2);
        foreach (Role role in walk.Battle.roles.All())
        {
            if (role.id % 2 == 0) role.AddTag(TagType.Climb);
            if (role.id % 3 == 0) role.model.EnableDestroyCollider = 1;
            if (role.id == 5) role.model.StartSquash(30);
        }
    }

    /// <summary>Now and then each turns, and now and then begins anew somewhere else, so that together they see the whole map.</summary>
    private static void Wander(Walk walk, int frame)
    {
        walk.Battle.Enter();
        foreach (Role role in walk.Battle.roles.All())
        {
            int chance = (frame + 1) * 7919 + role.id * 104729;
            if (frame == 0 || ((frame + role.id * 50) % 300 == 0 && !s_binding.Any(role.model.HasState)))
            {
                walk.Battle.collision.GetNearLegalPos(1 + chance % 38, 1 + chance / 38 % 38, 1, out Fix x, out Fix z);
                walk.Place(role, x, z);
            }
            if (frame == 0 || (frame + role.id * 7) % 40 == 0) walk.Directions[role] = chance % 360;
        }
    }

    private static string State(Walk walk)
    {
        walk.Battle.Enter();
        return GameLogic.s_roles.GetHashString(new System.Text.StringBuilder()).ToString();
    }

    [Fact]
    public void A_hundred_battles_leave_nothing_behind()
    {
        long after3 = 0;
        for (int i = 0; i < 100; i++)
        {
            using (Walk walk = new())
            {
                Crowd(walk);
                for (int frame = 0; frame < 20; frame++)
                {
                    Wander(walk, frame);
                    walk.Step();
                }
            }
            if (i == 2) after3 = GC.GetTotalMemory(forceFullCollection: true);
        }
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - after3, long.MinValue, 1 << 20);
    }

    [Fact]
    public void A_role_that_loses_its_last_hit_points_comes_back_after_a_while_and_heals()
    {
        using Walk walk = new();
        Role killer = walk.AddRole(team: 1), helper = walk.AddRole(team: 1);
        walk.Place(10, 10).Place(killer, 12, 10).Place(helper, 12, 12).Wait(2);
        Hurt(helper, 10);
        int died = walk.Battle.logicFrame;
        Hurt(killer, 10000);
        walk.Wait(() => !walk.Role.model.Alive, 5);
        Assert.Equal((1, 0, 0, 1), (killer.model.KillCount, killer.model.AssistKillCount, helper.model.KillCount, helper.model.AssistKillCount));

        walk.Wait(() => walk.Role.model.Alive, 200);
        Assert.Equal(walk.Match.revive_frame, walk.Battle.logicFrame - died);
        Assert.Equal(walk.Role.model.MaxHP, walk.Role.model.Hp);

        Hurt(killer, 50);
        int hurt = walk.Role.model.Hp;
        walk.Wait(() => walk.Role.model.Hp > hurt, 300);

        void Hurt(Role by, int points)
        {
            QVEngine.LuaType.ObjectDictionary blow = new();
            blow.SetInt(EventKey.RoleAttackerID, by.id);
            walk.Role.AddHP(-points, blow);
        }
    }
}
