/*
 * Checks the rules of StarMode and JediMode by running small battles and reading the resulting
 * scores, ranks, facings and notifications. Most tests build an Arena with a number of roles, set
 * up a situation directly on the models, advance some frames with Wait, Walk or Steer and then
 * compare the state. Tests about notifications use a Field instead, whose NotesOf returns the
 * recorded messages as text. PutStar, Throw and Dash build the objects and forced moves that the
 * star tests need. Clock tests skip the simulation and write logicFrame themselves.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public sealed class ModeTests
{
    [Fact]
    public void Teams_start_at_their_own_spawn_points_and_face_each_other()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 6);
        StarMode mode = arena.StarMode;
        Assert.Equal((0, 1), (mode.mainTeam.id, mode.enemyTeam.id));
        // With six roles, the odd ids belong to team 0, so the team of role 1 is the main team
        // here.
        Assert.Equal([1, 3, 5], mode.mainTeam.roleSortByIDs.Select(role => role.id));
        foreach (StarTeam team in new[] { mode.mainTeam, mode.enemyTeam })
        {
            // The marks keep the order of the configuration, and the roles below are sorted by id.
            // Comparing the two sequences therefore checks that the nth role of a team stands on
            // that team's nth mark. Height is set to 0 because only x and z come from the mark.
            List<FixVec3> marks = [.. arena.Config.listRoleGeneraters.Where(mark => mark.rgc.teamID == team.id).Select(mark => new FixVec3(mark.x, 0, mark.z))];
            Assert.Equal(marks.Take(3), team.roleSortByIDs.Select(role => role.model.Coord));
            Assert.All(team.roles, role => Assert.Equal(team.id == 1 ? 270 : 90, role.model.BornFacing));
        }
    }

    [Fact]
    public void Each_team_faces_the_same_direction_on_every_client()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 2);
        // Both roles start with the same facing, so the 270 expected below can only come from the
        // set-up that is run again here, not from the Arena's own start.
        foreach (Role role in arena.Battle.roles.All()) role.model.BornFacing = 90;
        // Making role 2 the player reproduces the view of the other client, where team 1 is the
        // main team. The three set-up calls must follow, because the teams were already assigned
        // for role 1.
        arena.Battle.roles.player = arena.Role(2);
        arena.Battle.match.Init();
        arena.Battle.match.ProcessTeams();
        arena.Battle.match.AdjustRoles();
        Assert.Equal((1, 0), (arena.StarMode.mainTeam.id, arena.StarMode.enemyTeam.id));
        // Role 1 of team 0 still gets 90 and role 2 of team 1 gets 270, although main and enemy
        // team are exchanged. Facing must depend on the team's id, or two clients would compute
        // different battles.
        Assert.Equal([90, 270], arena.Battle.roles.All().Select(role => role.model.BornFacing));
    }

    [Fact]
    public void The_battle_ends_when_a_team_has_delivered_enough_stars()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 2);
        StarMode mode = arena.StarMode;
        // One star is missing, so the single delivery below decides the battle.
        mode.enemyTeam.TotalStar = RoleModel.s_StarWinCount - 1;
        Role thief = mode.enemyTeam.GetRole(0);
        thief.model.SetStarPower(RoleModel.s_StarTransValue);
        thief.model.CommitStar();
        Assert.Equal((0, false), (thief.model.StarPower, thief.model.EnableStarSkill));
        // The result is negative when the enemy team wins. The main team has no stars here, so its
        // size equals the winning count.
        Assert.Equal(-RoleModel.s_StarWinCount, mode.GetResult());
        // The stars preset on the team belong to no role, so the thief is credited only with the
        // one it delivered.
        Assert.Equal(1, mode.enemyTeam.getRoleStar(thief.id));
    }

    [Fact]
    public void A_star_that_becomes_full_inside_the_base_is_delivered_immediately()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1);
        Role role = arena.Role(1);
        FixVec3 home = arena.VictoryArea(team: 0);
        arena.Place(role, home.x - 4, home.z);
        arena.Walk(role.id, home);
        // The role already stands in the base and lacks one point. No further entry can trigger
        // the delivery, so it has to happen when the star is collected.
        role.model.SetStarPower(RoleModel.s_StarTransValue - 1);

        Star star = PutStar(arena, role.model.Coord);
        arena.Wait(() => star.model.IsCollect, 3);
        Assert.Equal((1, 0), (arena.StarMode.mainTeam.TotalStar, role.model.StarPower));
    }

    private static Star PutStar(Arena arena, FixVec3 at)
    {
        // CreateStar needs both the grid cell and the exact position, so the cell is derived from
        // the same point to keep them consistent.
        TerrainParam.fixPositionToDynamicGrid(at, out int x, out int z);
        Star star = arena.Battle.gameStar.CreateStar(301, x, z, at, 0, AreaTerrainType.Empty)!;
        star.Init(null);
        return star;
    }

    [Fact]
    public void A_role_that_dashes_into_its_base_delivers_its_star()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1);
        Role role = arena.Role(1);
        FixVec3 home = arena.VictoryArea(team: 0);
        arena.Place(role, home.x - 4, home.z);
        role.model.SetStarPower(RoleModel.s_StarTransValue);
        // The dash covers 6 * 0.5 = 3 units along +x, from 4 units before the centre of the base
        // to 1 unit before it. No walking is involved, so the base must be noticed during or after
        // a forced move.
        Dash(role, degrees: 0, frames: 6);
        arena.Wait(10);
        Assert.Equal(1, arena.StarMode.mainTeam.TotalStar);
    }

    /// <summary>
    /// The role first enters the base, then leaves it by a dash or by being thrown into water. Both
    /// are exits without walking, and an outdated "inside the base" state would deliver the star at
    /// the wrong place.
    /// </summary>
    [Theory, InlineData(StateType.Shift), InlineData(StateType.Water)]
    public void A_star_that_becomes_full_outside_the_base_must_be_carried_into_it(StateType away)
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1);
        Role role = arena.Role(1);
        FixVec3 home = arena.VictoryArea(team: 0);
        arena.Place(role, home.x - 4, home.z);
        arena.Walk(role.id, home);
        role.model.SetStarPower(RoleModel.s_StarTransValue - 1);

        // A dash of 20 frames goes back up to 10 units, so a star 6 units before the base lies on
        // its path. The thrown role instead finds its star at the landing point.
        FixVec3 at = away == StateType.Shift ? new(home.x - 6, 0, home.z) : new(15, 0, 21);
        if (away == StateType.Shift) Dash(role, degrees: 180, frames: 20);
        else Throw(role, at);
        Star star = PutStar(arena, at);
        arena.Wait(() => star.model.IsCollect, 20);
        // This proves that the star was collected while the role was still dashing or in the
        // water, which is the case under test.
        Assert.True(role.model.HasState(away));
        Assert.Equal(0, arena.StarMode.mainTeam.TotalStar);

        // The dash may still be running when the star is collected, so it gets time to end before
        // the role is placed and walks again.
        arena.Wait(20);
        arena.Place(role, home.x - 4, home.z);
        arena.Walk(role.id, home);
        Assert.Equal(1, arena.StarMode.mainTeam.TotalStar);
    }

    private static void Throw(Role role, FixVec3 to)
    {
        CurveMoveParam flight = MoveParamManager.GetCurveMoveParam(CurveLineType.None, role.model.Coord, to, 10, null);
        flight.isCaculateAimCoord = true;
        Assert.True(role.model.StartCurve(flight));
    }

    private static void Dash(Role role, int degrees, int frames)
    {
        // The facing has to be set before StartShift, because the dash moves along it.
        role.model.ChangeFacing(degrees);
        ShiftMoveParam dash = MoveParamManager.GetShiftMoveParam();
        dash.roleTrigger = role;
        dash.speed = dash.initSpeed = Fix.Ratio(1, 2);
        dash.Duration = frames;
        dash.stopCondType = StopConditionType.Col_Collider;
        Assert.True(role.model.StartShift(dash));
    }

    [Fact]
    public void The_event_for_a_role_that_enters_its_base_contains_the_base()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1);
        RoleModel role = arena.Role(1).model;
        VictoryConfig_Fix home = arena.Config.listVictories.First(area => area.vc.teamID == role.TeamID);
        object? received = null;
        // The listener has to be registered before EnterVictory, as it stores the value that the
        // event carries at that moment.
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleEnterVictory, context => received = context!.GetValue(EventKey.Victory), false);
        role.SetStarPower(RoleModel.s_StarTransValue);
        role.EnterVictory(home);
        Assert.Equal((1, home), (arena.StarMode.mainTeam.TotalStar, received));
    }

    [Fact]
    public void A_mode_that_shows_no_stars_above_roles_does_not_load_a_star_model()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1);
        StarMode mode = new();
        mode.Init(new StarModeMeta(), new MatchMeta());
        Dictionary<string, int> files = [];
        mode.LoadRes(files);
        // Without this check, the next assertion would also pass if LoadRes had added nothing at
        // all.
        Assert.NotEmpty(files);
        Assert.DoesNotContain(GamePath.GetDynamicPrefabPath(""), files.Keys);
    }

    [Fact]
    public void The_match_ends_as_soon_as_the_clock_shows_0()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 2);
        StarMode mode = arena.StarMode;
        int total = mode.frameMatch;
        // A second has 15 frames and the remainder is dropped: 15 frames left show 1, but 14
        // frames left show 0. The match is thus over 14 frames before frameMatch.
        Assert.Equal((total / 15, 1, 0), (mode.GetTimeSecondLeft(0), mode.GetTimeSecondLeft(total - 15), mode.GetTimeSecondLeft(total - 14)));
        arena.Battle.logicFrame = total - 14;
        Assert.True(mode.IsTimeUp() && mode.isMatchComplete);
    }

    /// <summary>Grants extra time, as scripts may do after a draw.</summary>
    private sealed class GenerousMode : StarMode
    {
        public int Ends { get; private set; }

        /// <summary>
        /// The base method is not called, so the match goes on as extra time instead of being
        /// completed. Ends counts how often the mode reports the end.
        /// </summary>
        public override void TimeUp()
        {
            Ends++;
            isMatchExtra = true;
        }
    }

    [Fact]
    public void A_match_with_extra_time_ends_when_the_extra_time_is_up()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1);
        GenerousMode mode = new();
        // Time is up once fewer than 15 frames remain. The regular time of 150 frames ends at
        // frame 136, and with 60 extra frames the limit of 210 is reached at frame 196. Frame 137
        // is no longer over because extra time has begun, and frame 197 must not report the end a
        // third time.
        mode.Init(new StarModeMeta(), new MatchMeta { total_frame = 150, extra_frame = 60 });
        (int Frame, bool IsOver, int Ends)[] course = [(135, false, 0), (136, true, 1), (137, false, 1), (195, false, 1), (196, true, 2), (197, true, 2)];
        foreach ((int frame, bool isOver, int ends) in course)
        {
            arena.Battle.logicFrame = frame;
            // The tuple is evaluated from left to right, so Ends already includes a call of TimeUp
            // made by IsTimeUp. The frame is on both sides only to appear in a failure message.
            Assert.Equal((frame, isOver, ends), (frame, mode.IsTimeUp(), mode.Ends));
        }
    }

    [Fact]
    public void The_poison_closes_in_from_all_sides_and_damages_roles_that_it_reaches()
    {
        using Arena arena = new("Map1", GameModeType.Jedi, roles: 2);
        JediMode mode = arena.JediMode;
        JediModeMeta rules = mode.meta;
        // At x = 0.5 the role is close to the left edge, so the poison from that side reaches it
        // early.
        arena.Place(Fix.Ratio(1, 2), 20);
        int hp = arena.Role(1).model.Hp;
        arena.Wait(rules.poison_begin_frame + 1);
        Assert.Equal(0, mode.poisonManager.poison.left.Raw);
        arena.Wait(1);
        Assert.Equal(mode.poisonManager.poison.speed, mode.poisonManager.poison.left);
        arena.Steer(-1, () => arena.Role(1).model.Hp < hp, 300);
        // Steering stops as soon as health drops, so exactly one hit is counted. The damage is
        // added because the table stores it as a negative number.
        Assert.Equal(hp + rules.poison_damage, arena.Role(1).model.Hp);
        Assert.False(mode.poisonManager.CheckPoison(new(20, 0, 20)));
    }

    [Fact]
    public void Roles_are_ranked_by_how_long_they_survive()
    {
        using Arena arena = new("Map1", GameModeType.Jedi, roles: 3);
        RoleManager roles = arena.Battle.roles;
        roles.GetByIndex(2)!.AddHP(-10000, new ObjectDictionary());
        // The frames between the two deaths give them an order: the first to die gets rank 3, the
        // next one rank 2.
        arena.Wait(2);
        arena.Role(1).AddHP(-10000, new ObjectDictionary());
        arena.Wait(2);
        Assert.Equal([2, 1, 3], roles.All().Select(role => role.Rank));
        Assert.Same(roles.GetByIndex(1), roles.winner);
    }

    [Fact]
    public void An_eliminated_player_is_notified_of_the_killer_and_of_all_later_deaths()
    {
        using Field field = new();
        // With a single life, each death is an elimination.
        field.Match.life_max = 1;
        field.Battle.match.mode = new JediMode();
        Role player = field.Add(1, 1, RoleType.Player), drowned = field.Add(2, 2), killer = field.Add(3, 3), winner = field.Add(4, 4);
        Field.Hit(player, killer, 1000);
        drowned.AddHP(-1000, new ObjectDictionary { [EventKey.RoleWaterReduce] = 1 });
        Field.Hit(killer, winner, 1000);
        // The player dies first of four and gets rank 4. The drowned role has reason 2 and no
        // killer. The killer's death leaves one survivor, so it ends the fight and produces no
        // RoleDead of its own.
        Assert.Equal(["RoleDead rank=4 dead=1 reason=1 killer=3", "RoleDead dead=2 reason=2", "QuitFight"], field.NotesOf("RoleDead", "RoleReviveOpen", "QuitFight"));
        Assert.Same(winner, field.Battle.roles.winner);
    }

    /// <summary>
    /// With one life, the player's death is final and is reported, as is the later death of the
    /// killer. With two lives the player will return, and a limit of 0 never makes a death the last
    /// one, so nothing is reported. The teammate dies before the player and is therefore missing in
    /// all three cases.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1, "RoleDead dead=1 reason=1 killer=3", "RoleDead dead=3 reason=0")]
    [InlineData(2)]
    public void In_a_star_battle_the_player_is_only_notified_of_eliminations_after_losing_the_last_life(int lives, params string[] notes)
    {
        using Field field = new();
        field.Match.life_max = lives;
        StarMode mode = new();
        mode.Init(new StarModeMeta(), field.Match);
        field.Battle.match.mode = mode;
        Role player = field.Add(1, 0, RoleType.Player), teammate = field.Add(2, 0), killer = field.Add(3, 1);
        teammate.AddHP(-1000, null);
        Field.Hit(player, killer, 1000);
        killer.AddHP(-1000, null);
        Assert.Equal(notes, field.NotesOf("RoleDead", "QuitFight"));
    }
}
