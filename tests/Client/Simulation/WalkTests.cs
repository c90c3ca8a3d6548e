/*
 * Runs short battles on the first map and checks how ledges, crates, water, bridges, grass, holes,
 * climb areas and team bases change a role's position, states and view. A test creates its own
 * Walk or Arena, places roles beside a map object, steers them until a state or condition holds,
 * and then compares values. Steer and Wait throw if a condition isn't met within their frame
 * limit, 60 by default, so a call with no assertion after it is still a check. They steer the
 * first role, while others follow Directions, whose entries stay until the test removes them.
 * Disposing a Walk replaces the game's current battle, hence the using declarations.
 */
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Tests how the terrain of the first map affects roles.</summary>
public sealed class WalkTests
{
    private static Fix Half => Fix.Ratio(1, 2);

    /// <summary>
    /// The Climb tag decides the outcome: without it, the role never gets the HighLand state and
    /// only slides along the ledge, as a later test shows.
    /// </summary>
    [Fact]
    public void A_role_that_keeps_pushing_against_a_ledge_climbs_over_it()
    {
        using Walk walk = new();
        CollideConfig_Fix ledge = walk.Collider("Ledge");
        walk.Role.AddTag(TagType.Climb);
        walk.PlaceWestOf("Ledge").Steer(0, StateType.HighLand);
        Assert.Equal(ledge.f_heightClimb, walk.Role.model.Coord.y);
        walk.Steer(0, () => !walk.Role.model.HasState(StateType.HighLand));
        // The extent w is measured from the centre, so x + w is the far edge. Being beyond it
        // shows that the role crossed the ledge instead of dropping back on the near side.
        Assert.True(walk.Role.model.Coord.x > ledge.x + ledge.w);
        Assert.Equal(0, walk.Role.model.NextCoord.y);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_role_that_a_script_takes_off_a_ledge_no_longer_stands_on_it(bool isJumping)
    {
        using Walk walk = new();
        walk.Role.AddTag(TagType.Climb);
        walk.PlaceWestOf("Ledge").Steer(0, StateType.HighLand);
        if (isJumping)
        {
            // Lets the role start its jump off the ledge and go on for two frames without
            // steering, so that StopMove interrupts it partway.
            walk.Steer(0, StateType.Curve).Wait(2);
            walk.Role.model.StopMove();
        }
        else
        {
            // Place sets the position directly, so the role gets off the ledge without walking or
            // jumping from it.
            walk.PlaceWestOf("Ledge");
        }
        // The state may last until the next frame has run, but no longer.
        Assert.False(walk.Wait(1).Role.model.HasState(StateType.HighLand));
    }

    [Fact]
    public void A_role_that_cannot_climb_slides_along_a_ledge()
    {
        using Walk walk = new();
        // At 20 degrees, part of the push goes toward +z, which lets the role slip along the side
        // it presses against. It starts west of the ledge, so an x beyond the centre means that it
        // got round without climbing.
        walk.PlaceWestOf("Ledge").Steer(20, 60);
        Assert.False(walk.Role.model.HasState(StateType.HighLand));
        Assert.True(walk.Role.model.Coord.x > walk.Find("Ledge").x);
    }

    [Fact]
    public void A_crate_broken_by_a_strong_role_no_longer_blocks_other_roles()
    {
        using Walk walk = new(views: true);
        // The views are needed because the test compares which of the crate's scene objects are
        // active: goConfig while intact, goHurt after one hit, goRuin once isWork is false.
        CollideConfig_Fix crate = walk.Collider("Crate");
        walk.PlaceWestOf("Crate").Steer(0, 20);
        Assert.True(walk.Role.model.Coord.x < crate.x);
        Assert.Equal((0, true), (crate.hurtTimes, crate.cc.goConfig!.Active));

        // Strength equal to the firmness is enough to break a crate, the same limit that
        // Walk.FindTrap applies.
        walk.Role.model.EnableDestroyCollider = crate.cc.firmness;
        walk.Steer(0, () => crate.hurtTimes == 1);
        Assert.Equal((true, false, true, false), (crate.isWork, crate.cc.goConfig.Active, crate.cc.goHurt!.Active, crate.cc.goRuin!.Active));
        walk.Steer(0, () => !crate.isWork);
        Assert.Equal((false, true), (crate.cc.goHurt.Active, crate.cc.goRuin.Active));

        // This role gets no strength of its own, so it can only get from 2 units west to 1 unit
        // east if the broken crate has stopped blocking.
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
        // The shore is at z - h. Together, the two checks keep the role's centre within the half
        // unit before it, so stopping too early fails as well as walking in.
        Assert.True(walk.Role.model.Coord.z <= water.z - water.h);
        Assert.True(walk.Role.model.Coord.z > water.z - water.h - Half);
    }

    [Fact]
    public void A_role_that_jumps_into_the_water_drowns_unless_it_can_swim()
    {
        using Walk walk = new(rules: match => match.direct_in_water = true);
        // With direct_in_water set, steering is enough to enter the water, unlike in the shore
        // test. Both roles walk in during the same frames, one through Steer and the other through
        // Directions.
        Role swimmer = walk.AddRole();
        swimmer.AddTag(TagType.Swim);
        BaseConfig_Fix water = walk.Find("Water");
        walk.Place(water.x, water.z - 2).Place(swimmer, water.x + 1, water.z - 2);
        walk.Directions[swimmer] = 90;
        walk.Steer(90, StateType.Water);
        walk.Wait(() => swimmer.model.HasState(StateType.Water));
        // Stops the swimmer, so that it stays in the water for as long as the other role takes to
        // drown.
        walk.Directions.Clear();
        Assert.Equal(walk.Role.model.meta.speed * Fix.Ratio(2, 10), walk.Role.model.Speed);
        walk.Wait(() => walk.Role.model.HasState(StateType.Dead), walk.Match.drown_frame);
        Assert.True(swimmer.model.Alive);

        walk.Directions[swimmer] = 90;
        // Waits for Curve to end as well, so that the position is read after the swimmer's move
        // out of the water. It kept heading toward +z, so it must be beyond the far shore at z +
        // h.
        walk.Wait(() => !swimmer.model.HasState(StateType.Water) && !swimmer.model.HasState(StateType.Curve));
        Assert.True(swimmer.model.Coord.z > water.z + water.h);
    }

    [Fact]
    public void Diving_repeatedly_does_not_save_a_role_from_drowning()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1, rules: match => match.direct_in_water = true);
        RoleModel diver = arena.Role(1).model;
        arena.PlaceOn("Dive").Steer(0, StateType.Dive, 3);
        // The dive action needs the id of the dive area, which is read here while the role is in
        // the Dive state.
        int id = diver.GetDiveState()!.body!.dc.id;
        // Of these three dives, the second fails because the skill is still on cooldown.
        foreach (int pause in (int[])[1, 60, 1]) arena.Do(diver.owner, ActionType.Dive, id).Wait(pause);
        arena.Wait(() => diver.HasState(StateType.Drowning), 400);
        // Waits for death before waiting for life, as the second condition would otherwise hold at
        // once.
        arena.Wait(() => !diver.Alive, 100).Wait(() => diver.Alive, 100).Wait(60);

        BaseConfig_Fix water = arena.Find("Water");
        arena.Place(water.x, water.z - 2).Steer(90, StateType.Water);
        // No frame runs after the Water state is first seen, so the revived role must already be
        // drowning again in that same frame.
        Assert.True(diver.HasState(StateType.Drowning));
    }

    [Fact]
    public void The_game_keeps_track_of_the_roles_on_a_bridge()
    {
        using Walk walk = new();
        BaseConfig_Fix bridge = walk.Find("Bridge");
        // The set is fetched once and checked both on and after the bridge, which relies on the
        // bridge updating this same instance.
        HashSet<int> onIt = walk.Battle.bridges.listBridges[0].roles;
        walk.Place(bridge.x, bridge.z - 3).Steer(90, () => walk.Role.model.Coord.z >= bridge.z);
        Assert.Equal(bridge.heightY, walk.Role.model.Coord.y);
        Assert.Equal([walk.Role.id], onIt);
        walk.Steer(90, () => walk.Role.model.Coord.z > bridge.z + 3);
        Assert.Empty(onIt);
        Assert.Equal(0, walk.Role.model.NextCoord.y);
    }

    [Fact]
    public void Grass_does_not_hide_a_dead_role()
    {
        using Walk walk = new(views: true);
        Role enemy = walk.AddRole(team: 1);
        BaseConfig_Fix grass = walk.Find("Grass");
        walk.Place(enemy, grass.x - grass.w - Half, grass.z);
        walk.Directions[enemy] = 0;
        walk.Wait(() => enemy.view!.state.IsInGrass);
        walk.Directions.Clear();
        enemy.AddHP(-enemy.model.Hp, null);
        // Converts the visibility period from seconds to frames and adds five, so the check comes
        // after a living role could have been hidden again.
        walk.Wait(WorldObjectStateGrass.s_nVisibleSecond * GameConst.logicFramesPerSecond + 5);
        Assert.Equal((false, false), (enemy.model.Alive, enemy.view!.state.IsInGrass));
    }

    [Fact]
    public void Grass_hides_a_role_from_the_other_team_until_it_is_hit_or_leaves()
    {
        using Walk walk = new(views: true);
        Role enemy = walk.AddRole(team: 1);
        BaseConfig_Fix grass = walk.Find("Grass");
        // The local player stays 5 units outside the grass, because a role nearby in the same
        // patch would see the enemy.
        walk.Place(grass.x - grass.w - 5, grass.z).Place(enemy, grass.x - grass.w - Half, grass.z);
        walk.Directions[enemy] = 0;
        walk.Wait(() => enemy.view!.state.IsInGrass);
        Assert.NotEmpty(walk.Battle.grass.mapGrassShake.Values.SelectMany(tufts => tufts));
        walk.Directions.Clear();

        // Stands in for a hit. The enemy must show in the next frame and be hidden again three
        // seconds later, though it hasn't moved.
        enemy.model.GetGrassState()!.SetVisibleFromAttack(true);
        walk.Wait(1);
        Assert.True(enemy.view!.IsActive);
        walk.Wait(3 * GameConst.logicFramesPerSecond);
        Assert.True(enemy.view.state.IsInGrass);

        // A role nearby in the same grass patch can see the enemy.
        walk.Place(enemy.model.Coord.x, enemy.model.Coord.z - 1).Steer(90, 3);
        Assert.False(enemy.view.state.IsInGrass);

        walk.Directions[enemy] = 180;
        walk.Wait(() => enemy.model.GetGrassState() == null);
        Assert.False(enemy.view.state.IsInGrass);
    }

    [Fact]
    public void Grass_hides_nobody_from_a_player_who_has_been_eliminated()
    {
        using Walk walk = new(views: true, rules: static match => match.life_max = 1);
        Role enemy = walk.AddRole(team: 1);
        BaseConfig_Fix grass = walk.Find("Grass");
        walk.Place(grass.x - grass.w - 5, grass.z).Place(enemy, grass.x - grass.w - Half, grass.z);
        walk.Directions[enemy] = 0;
        walk.Wait(() => !enemy.view!.IsActive);
        // Sets the lives directly instead of playing out a death, so the enemy's reappearance
        // can't come from anything either role did in between.
        walk.Role.model.Life = 0;
        walk.Wait(1);
        Assert.True(enemy.view!.IsActive);
    }

    [Fact]
    public void Grass_that_a_role_has_flattened_grows_back()
    {
        using Walk walk = new();
        walk.Role.model.StartSquash(10);
        Dictionary<int, GrassManager.Main> flat = walk.Battle.grass.mapGrassFlaser[walk.Config.listGrasses[0].gc.id];
        BaseConfig_Fix grass = walk.Config.listGrasses[0];
        // Crosses the whole patch toward -z and stops a unit past its edge, so nothing presses on
        // the grass while the wait below gives it 40 frames to recover.
        walk.Place(grass.x, grass.z + grass.h + Half).Steer(270, () => walk.Role.model.Coord.z < grass.z - grass.h - 1);
        Assert.NotEmpty(flat);
        Assert.False(walk.Role.model.HasState(StateType.Grass));
        walk.Wait(() => flat.Count == 0, 40);
    }

    [Fact]
    public void A_role_that_enters_a_hole_comes_out_of_another_one()
    {
        using Walk walk = new();
        FixVec3 from = walk.Battle.holes.GetByIndex(0)!.info.coord, to = walk.Battle.holes.GetByIndex(1)!.info.coord;
        walk.Place(from.x - 2, from.z).Steer(0, StateType.Hole);
        // A negative height means that the role is below the ground, not just at the hole's rim.
        Assert.True(walk.Role.model.Coord.y < 0);
        walk.Wait(() => !walk.Role.model.HasState(StateType.Hole) && !walk.Role.model.HasState(StateType.Curve), 400);
        Assert.True(CollisionUtil.CheckCircleCollision(walk.Role.model.Coord, to, 1, 1));
        Assert.Equal(0, walk.Role.model.NextCoord.y);
        Assert.Empty(walk.Battle.holes.GetByIndex(0)!.roles);
    }

    [Fact]
    public void A_role_that_is_stopped_as_it_jumps_out_of_a_hole_has_left_the_hole()
    {
        using Walk walk = new(views: true);
        Hole hole = walk.Battle.holes.GetByIndex(0)!;
        walk.Place(hole.info.coord.x - 2, hole.info.coord.z).Steer(0, StateType.Hole);
        // The Hole state ends before the jump does; eight frames later, the role is still on its
        // way out.
        walk.Wait(() => !walk.Role.model.HasState(StateType.Hole), 400).Wait(8);
        walk.Role.model.StopMove();
        // No frame runs after StopMove, so these checks see what it leaves behind, with no later
        // update to tidy up.
        Assert.Empty(hole.roles);
        Assert.False(walk.Role.view!.ui!.state.IsInHole);
    }

    /// <param name="shield">
    /// How many frames the role is protected after its respawn. With 45, the protection ends while the role is underground. With 28, it
    /// ends in the last frame before the role goes underground.
    /// </param>
    [Theory, InlineData(45), InlineData(28)]
    public void Jumping_into_a_hole_right_after_a_respawn_does_not_disable_climbing_permanently(int shield)
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1, rules: match => match.revive_protect_frame = shield);
        Role role = arena.Role(1);
        arena.Wait(2);
        Assert.True(role.HasTag(TagType.Climb));
        role.AddHP(-10000, null);
        arena.Wait(() => role.model is { Alive: true, EnableMove: true }, 100);
        Assert.False(role.HasTag(TagType.Climb));

        FixVec3 hole = arena.Battle.holes.GetByIndex(0)!.info.coord;
        arena.Place(hole.x - 1, hole.z).Steer(0, StateType.Hole);
        // The protection has to end while the Hole state holds, which the next line confirms.
        // Otherwise the test would pass without reaching the case it is about.
        arena.Wait(() => !role.model.EnableUnEffect, 45);
        Assert.True(role.model.HasState(StateType.Hole));
        arena.Wait(() => !role.model.HasState(StateType.Hole), 200).Wait(15);
        Assert.True(role.HasTag(TagType.Climb));
    }

    [Theory, InlineData("Climb", StateType.Climb, ActionType.Climb, EventMessageType.RoleUseClimb), InlineData("Dive", StateType.Dive, ActionType.Dive, EventMessageType.RoleUseSwim)]
    public void Pressing_the_climb_or_dive_button_posts_an_event_for_the_role(string place, StateType state, ActionType action, EventMessageType used)
    {
        using Walk walk = new();
        int heard = 0;
        GameMain.s_eventManager.AddEventListener(used, data => heard = data!.GetInt(EventKey.RoleID), false);
        // First tries without the ability: standing in the area must not start the state. The role
        // is placed again below because these two frames have moved it.
        walk.PlaceOn(place).Steer(0, 2);
        Assert.False(walk.Role.model.HasState(state));

        walk.Role.model.EnableClimb = walk.Role.model.EnableSwim = true;
        walk.PlaceOn(place).Steer(0, state, 3);
        // Only one of the two states is active, so a missing climb state means that the id comes
        // from the dive area.
        int id = walk.Role.model.GetClimbState()?.body!.cc.id ?? walk.Role.model.GetDiveState()!.body!.dc.id;
        walk.Do(walk.Role, action, id).Step();
        // Role ids start at 1, so the initial 0 can't be mistaken for an event.
        Assert.Equal(walk.Role.id, heard);
        walk.Steer(180, () => !walk.Role.model.HasState(state));
    }

    [Theory, InlineData(0, -1), InlineData(1, 1), InlineData(2, 1), InlineData(3, -1)]
    public void Roles_can_use_a_climb_area_even_next_to_a_landing_point(int climb, int side)
    {
        using Walk walk = new();
        ClimbConfig_Fix area = walk.Config.listClimbs[climb];
        walk.Role.model.EnableClimb = true;
        // The side picks the edge in z: -1 gives z - h and 1 gives z + h.
        walk.Place(area.x, area.z + area.h * side).Steer(0, StateType.Climb, 3);
        Assert.Same(area, walk.Role.model.GetClimbState()!.body);
    }

    [Fact]
    public void Roles_can_only_deliver_stars_in_the_base_of_their_own_team()
    {
        using Walk walk = new();
        List<int> committed = [];
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleStarCommit, data => committed.Add(data!.GetInt(EventKey.RoleID)), false);
        Role other = walk.AddRole(team: 1);
        BaseConfig_Fix home = walk.Find("Victory");
        // Fixes the static threshold, then gives both roles exactly that much, so that only their
        // teams differ.
        RoleModel.s_StarTransValue = 100;
        foreach (Role role in (Role[])[walk.Role, other])
        {
            role.model.SetStarPower(RoleModel.s_StarTransValue);
            walk.Place(role, home.x - home.r - 1, home.z);
            walk.Directions[role] = 0;
        }
        // Calls Step because Wait would overwrite the first role's direction with -1. The count is
        // fixed since there is no condition to await for an event that must not come; the list
        // also reveals a repeated delivery.
        for (int i = 0; i < 30; i++) walk.Step();
        Assert.Equal([walk.Role.id], committed);
    }
}
