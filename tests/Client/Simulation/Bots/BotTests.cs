/*
 * Checks what computer-controlled roles decide and where they run. The tests place bots with
 * AddBot or AddCoward on a small map or a real one, mostly park the first role far away so that it
 * doesn't interfere, and let frames pass until a condition holds or a limit is reached.
 * FramesUntilFirstDecision bridges the time in which a new bot hasn't decided anything yet;
 * targets and positions that a test forces on the bot are often set after it. Fights are steered
 * through AIAttackNature: raising it makes a bot attack, lowering it makes it flee.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>
/// The tests rely on static state such as the random seed of MathUtil and the listeners of
/// GameMain.s_eventManager. xUnit runs the tests of one class one after another, so they don't
/// disturb each other.
/// </summary>
public sealed class BotTests
{
    /// <summary>
    /// Returns the AI and not the role, since the tests mainly examine targets and decisions. The
    /// role is available as model.owner. The kind must be a real AI type, as the result is assumed
    /// not to be null.
    /// </summary>
    private static RoleAI AddBot(Walk walk, int team, AIType kind, Fix x, Fix z)
    {
        Role bot = walk.AddRole(team, bot: kind);
        walk.Place(bot, x, z);
        return bot.model.ai!;
    }

    /// <summary>Adds a bot that flees from every enemy of normal strength.</summary>
    private static RoleAI AddCoward(Walk walk, Fix x, Fix z)
    {
        // Cowards are on team 0, so the enemy from which they are to flee has to be added to team
        // 1.
        RoleAI bot = AddBot(walk, 0, AIType.Timid, x, z);
        bot.AIAttackNature /= 2;
        return bot;
    }

    /// <summary>Sets the area that is free of poison. Has no effect in modes without poison.</summary>
    private static void PoisonAllBut(Arena arena, Fix left, Fix right, Fix bottom, Fix top)
    {
        if (arena.Battle.match.GetPoisionManager() is { poison: var poison }) (poison.left, poison.right, poison.bottom, poison.top) = (left, right, bottom, top);
    }

    /// <summary>
    /// Calculated from the bot's current tick: with a tick of 5, there are 28 frames left. The
    /// result is only valid at the moment of the call, so it has to be passed to Wait immediately.
    /// </summary>
    private static int FramesUntilFirstDecision(RoleAI bot) => 33 - bot.brain!.GetTick();

    [Theory]
    [InlineData(AIType.Attack, 1, true)]
    [InlineData(AIType.Attack, 2, false)]
    [InlineData(AIType.Timid, 1, false)]
    public void A_bot_fights_when_it_feels_stronger_and_flees_otherwise(AIType kind, int enemies, bool fights)
    {
        using Walk walk = new(new TestMap());
        walk.Place(3, 3);
        RoleAI bot = AddBot(walk, 0, kind, 12, 12);
        // The enemies stand at x = 14, two units to the right of the bot, the second one a unit
        // above the first.
        for (int i = 0; i < enemies; i++) AddBot(walk, 1, AIType.Still, 14, 12 + i);
        // Makes the bot's decision independent of the random factor, which is between 0.9 and 1.1.
        bot.AIAttackNature *= fights ? 2 : Fix.Ratio(1, 2);
        walk.Wait(FramesUntilFirstDecision(bot));
        Assert.Equal(fights, bot.AttackTarget != null);
        Assert.Equal(!fights, bot.EscapeTarget != null);
        FixVec3 start = bot.model.coord;
        walk.Wait(8);
        // An attacker moves right, towards the enemy. A fleeing bot must not have gained any
        // ground in that direction.
        Assert.Equal(fights, bot.model.coord.x > start.x);
    }

    [Fact]
    public void A_timid_bot_looks_for_an_enemy_and_attacks_it_after_a_long_time_without_a_fight()
    {
        using Arena arena = new(new TestMap(), GameModeType.Jedi, roles: 1);
        arena.Place(19, 1);
        RoleAI bot = AddBot(arena, 0, AIType.Timid, 2, 2);
        // With this value, the bot flees from the enemy unless it is restless.
        bot.AIAttackNature = Fix.Ratio(1, 2);
        Role enemy = AddBot(arena, 1, AIType.Still, 18, 18).model.owner;
        // 450 frames are 30 seconds. The two start in opposite corners, so the bot has to search
        // for the enemy by itself.
        arena.Wait(() => bot.AttackTarget == enemy, 450);
    }

    [Fact]
    public void A_bot_turns_back_when_the_poison_reaches_it_on_its_way()
    {
        using Arena arena = new(new TestMap(), GameModeType.Jedi, roles: 1);
        arena.Place(19, 19);
        RoleAI bot = AddBot(arena, 0, AIType.Greedy, 6, 10);
        arena.Wait(FramesUntilFirstDecision(bot));
        // The destination is set after the first decision, which would otherwise replace it. The
        // poison then moves to x = 7 and covers both the bot, which started at x = 6, and its
        // destination at x = 1.
        bot.targetCoord = new(1, 0, 10);
        arena.Battle.match.GetPoisionManager()!.poison.left = 7;
        arena.Wait(() => bot.model.coord.x > 7, 45);
    }

    [Fact]
    public void A_bot_passes_beside_a_role_in_its_way_instead_of_running_through_it()
    {
        using Walk walk = new(new TestMap());
        walk.Place(1, 1);
        RoleAI bot = AddBot(walk, 0, AIType.Attack, 6, 10);
        Role other = AddBot(walk, 0, AIType.Still, 10, 10).model.owner;
        walk.Wait(FramesUntilFirstDecision(bot));
        bot.targetCoord = new(16, 0, 10);
        walk.Wait(() =>
        {
            // Checked in every frame while waiting. The squared distance must exceed 1/4, which
            // means that the two centres stay more than half a unit apart.
            Assert.True(FixMath.DistanceSQDimXZ(bot.model.coord, other.model.coord) > Fix.Ratio(1, 4));
            return bot.model.coord.x > 11;
        }, 90);
    }

    [Fact]
    public void A_bot_that_stands_still_uses_up_no_random_numbers()
    {
        using Walk walk = new(new TestMap());
        int draws = 0;
        // The counter is installed before the bot is added, so numbers drawn during its creation
        // count as well.
        MathUtil.SetRandomSeed(1, (_, _, _, _, _) => draws++);
        RoleAI bot = AddBot(walk, 0, AIType.Still, 12, 12);
        walk.Wait(100);
        Assert.Equal((0, new FixVec3(12, 0, 12)), (draws, bot.model.coord));
    }

    [Fact]
    public void A_bot_that_fled_into_a_corner_leaves_it_when_the_enemy_is_gone()
    {
        using Arena walk = new(new TestMap(), GameModeType.Star, roles: 1);
        walk.Place(18, 18);
        // The bot would go for this star if it felt safe.
        walk.Battle.gameStar.CreateStar(301, 20, 20, new(10, 0, 10), 0, AreaTerrainType.Empty)!.Init(null);
        RoleAI bot = AddCoward(walk, 3, 3);
        RoleAI enemy = AddBot(walk, 1, AIType.Still, 5, 5);
        // The flight from (5, 5) must first end in the corner. Only then is the enemy moved away,
        // as the test is about leaving the corner.
        walk.Wait(() => bot.model.coord.x < 2 && bot.model.coord.z < 2, 150);
        walk.Place(enemy.model.owner, 19, 19);
        walk.Wait(() => bot.model.coord.x > 9 && bot.model.coord.z > 9, 300);
    }

    [Theory]
    [InlineData(GameModeType.Star, 1)]
    [InlineData(GameModeType.Jedi, 9)]
    public void A_bot_fights_back_when_the_map_border_or_the_poison_stops_its_flight(GameModeType mode, int place)
    {
        using Arena arena = new(new TestMap(), mode, roles: 1);
        arena.Place(19, 19);
        // Leaves a safe area from 8 to 12 in the mode with poison, so a bot at 9 is one unit from
        // its edge, just as a bot at 1 is one unit from the map border in the other mode.
        PoisonAllBut(arena, 8, 12, 8, 12);
        RoleAI bot = AddCoward(arena, place, place);
        Role enemy = AddBot(arena, 1, AIType.Still, place + 2, place + 2).model.owner;
        arena.Wait(() => bot.AttackTarget == enemy, 150);
    }

    [Theory]
    [InlineData(GameModeType.Star, 0)]
    [InlineData(GameModeType.Jedi, 7)]
    public void A_bot_flees_along_the_map_border_or_the_poison_instead_of_towards_its_enemy(GameModeType mode, int edge)
    {
        using Arena arena = new(new TestMap(), mode, roles: 1);
        arena.Place(19, 19);
        PoisonAllBut(arena, edge, 20, 0, 20);
        RoleAI bot = AddCoward(arena, edge + 1, 8);
        AddBot(arena, 1, AIType.Still, edge + 3, 8);
        arena.Wait(() =>
        {
            // The direct way out, to the left, is closed after one unit. The bot may only slide
            // along the edge, and must not pass within one unit of the enemy's x, which is edge +
            // 3.
            Assert.True(bot.model.coord.x < edge + 2);
            return bot.model.coord.z > 11;
        }, 150);
    }

    [Fact]
    public void A_bot_fights_back_when_it_cannot_shake_off_its_pursuer()
    {
        using Walk walk = new(new TestMap());
        walk.Place(1, 1);
        RoleAI bot = AddCoward(walk, 17, 10);
        Role enemy = AddBot(walk, 1, AIType.Still, 19, 10).model.owner;
        walk.Wait(() =>
        {
            // On the side of the nearer map border, so that the bot is never cornered.
            walk.Place(enemy, bot.model.coord.x + (bot.model.coord.x > 10 ? 1 : -1), 10);
            // The pursuer changes sides at x = 10: with the bot at 12 it stands at 13, with the
            // bot at 9 at 8. This keeps driving the bot back to the middle. The range confirms
            // that no border made it fight.
            Assert.InRange(bot.model.coord.x.toInt(), 3, 17);
            return bot.AttackTarget == enemy;
        }, 150);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_bot_only_uses_its_skills_if_no_obstacle_is_in_the_way(bool hasWall, bool shoots)
    {
        TestMap map = new();
        using Walk walk = new(map);
        walk.Place(1, 1);
        RoleAI bot = AddBot(walk, 0, AIType.Attack, 8, 10);
        bot.AIAttackNature *= 2;
        AddBot(walk, 1, AIType.Still, 12, 10);
        // Box takes the centre and half the size in hundredths of a unit. The wall covers x from
        // 9.5 to 10.5, between the bot at 8 and the enemy at 12.
        if (hasWall) map.Add(TestMap.Box(1000, 1000, 50, 400));
        walk.Wait(FramesUntilFirstDecision(bot) + 8);
        Assert.NotNull(bot.AttackTarget);
        // A skill whose cooldown is running has been used.
        Assert.Equal(shoots, bot.model.owner.skills.Any(static skill => skill?.skillCD > 0));
    }

    [Fact]
    public void A_fleeing_bot_hits_back_when_its_pursuer_is_close()
    {
        using Walk walk = new(new TestMap());
        walk.Place(1, 1);
        RoleAI bot = AddCoward(walk, 10, 10);
        AddBot(walk, 1, AIType.Still, 11, 10);
        walk.Wait(FramesUntilFirstDecision(bot));
        Assert.NotNull(bot.EscapeTarget);
        walk.Wait(() => bot.model.owner.skills.Any(static skill => skill?.skillCD > 0), 30);
    }

    [Fact]
    public void A_bot_that_has_escaped_from_an_enemy_goes_for_the_star()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1);
        arena.Place(1, 19);
        arena.Battle.gameStar.CreateStar(301, 20, 20, new(10, 0, 10), 0, AreaTerrainType.Empty)!.Init(null);
        RoleAI bot = AddCoward(arena, 5, 10);
        RoleAI enemy = AddBot(arena, 1, AIType.Still, 7, 10);
        arena.Wait(() => bot.EscapeTarget != null);
        // The enemy stood between the bot and the star. It is moved only after the flight has
        // begun, so that the bot has to give up an actual escape.
        arena.Place(enemy.model.owner, 1, 16);
        arena.Wait(() => bot.model.StarPower > 0, 150);
    }

    [Fact]
    public void A_bot_avoids_the_star_near_a_stronger_enemy_and_takes_another_one()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1);
        arena.Place(1, 19);
        // The star at 17 is 7 units from the bot and the one at 2 is 8 units away. Choosing by
        // distance alone would lead the bot past the enemy at 13.
        foreach (int x in new[] { 17, 2 }) arena.Battle.gameStar.CreateStar(301, 2 * x, 20, new(x, 0, 10), 0, AreaTerrainType.Empty)!.Init(null);
        RoleAI bot = AddCoward(arena, 10, 10);
        AddBot(arena, 1, AIType.Still, 13, 10);
        arena.Wait(FramesUntilFirstDecision(bot));
        arena.Wait(() => bot.model.StarPower > 0, 60);
        Assert.True(bot.model.coord.x < 5);
    }

    [Fact]
    public void Two_bots_of_a_team_go_for_different_stars()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1);
        arena.Place(1, 19);
        foreach (int x in new[] { 17, 3 }) arena.Battle.gameStar.CreateStar(301, 2 * x, 20, new(x, 0, 10), 0, AreaTerrainType.Empty)!.Init(null);
        RoleAI[] bots = [AddBot(arena, 0, AIType.Greedy, 10, 9), AddBot(arena, 0, AIType.Greedy, 10, 11)];
        // The additional frames give the second bot time to decide too, as the wait is calculated
        // for the first one only.
        arena.Wait(FramesUntilFirstDecision(bots[0]) + 8);
        // Both stars are 7 units to the side of the bots, so distance gives no reason to split up.
        // The targets are sorted because either bot may take either star.
        Assert.Equal([3, 17], bots.Select(bot => bot.targetCoord.x.toInt()).Order());
    }

    [Fact]
    public void A_bot_walks_around_a_wall_to_the_star()
    {
        TestMap map = new();
        map.Add(TestMap.Box(1000, 1000, 100, 600));
        // Squares are 0.2 units wide. Blocking 40 to 59 and 15 to 84 covers x from 8 to 12 and z
        // from 3 to 17, which is the wall with a margin of one unit on all sides. The collider and
        // the grid are separate and have to be kept in step by hand.
        map.SetSquares(40, 15, 59, 84, GridMap.Blocked);
        using Arena arena = new(map, GameModeType.Star, roles: 1);
        arena.Place(1, 19);
        arena.Battle.gameStar.CreateStar(301, 30, 20, new(15, 0, 10), 0, AreaTerrainType.Empty)!.Init(null);
        RoleAI bot = AddBot(arena, 0, AIType.Greedy, 5, 10);
        arena.Wait(FramesUntilFirstDecision(bot));
        arena.Wait(() => bot.model.StarPower > 0, 90);
    }

    [Fact]
    public void A_bot_runs_close_enough_to_a_star_to_pick_it_up()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1);
        arena.Place(1, 19);
        arena.Battle.gameStar.CreateStar(301, 20, 20, new(Fix.Ratio(101, 10), 0, 10), 0, AreaTerrainType.Empty)!.Init(null);
        // The distance to the star is 10.1 - 6.32 = 3.78 units, which is no round number, so
        // stopping slightly short of the star would leave it lying.
        RoleAI bot = AddBot(arena, 0, AIType.Greedy, Fix.Ratio(632, 100), 10);
        arena.Wait(() => bot.model.StarPower > 0, 90);
    }

    [Fact]
    public void A_bot_on_the_river_bank_walks_around_the_water_to_the_star()
    {
        TestMap map = new();
        // The water covers x from 10 to 20 and z from 9 to 11. The bot starts on its lower edge at
        // x = 10.15 and the star lies straight across, so the short way round leads past the left
        // end at x = 10.
        map.AddGround(AreaTerrainType.Water, TestMap.Box(1500, 1000, 500, 100));
        map.SetSquares(50, 45, 99, 54, GridMap.Passable);
        using Arena arena = new(map, GameModeType.Star, roles: 1);
        arena.Place(1, 1);
        arena.Battle.gameStar.CreateStar(301, 20, 26, new(Fix.Ratio(1015, 100), 0, 13), 0, AreaTerrainType.Empty)!.Init(null);
        RoleAI bot = AddBot(arena, 0, AIType.Greedy, Fix.Ratio(1015, 100), 9);
        arena.Wait(() => bot.model.StarPower > 0, 90);
    }

    [Fact]
    public void A_bot_gives_up_a_destination_inside_an_obstacle()
    {
        using Walk walk = new();
        walk.Place(1, 38);
        BaseConfig_Fix pillar = walk.Find("Pillar");
        RoleAI bot = AddBot(walk, 0, AIType.Greedy, pillar.x, pillar.z - 3);
        FixVec3 place = new(pillar.x - Fix.Ratio(1, 3), 0, pillar.z - Fix.Ratio(1, 2));
        walk.Wait(FramesUntilFirstDecision(bot));
        // Way points from the first decision would still lead the bot elsewhere. Without them, it
        // heads for the new destination.
        bot.wayPoints.Clear();
        bot.targetCoord = place;
        walk.Wait(() => bot.targetCoord != place, 90);
    }

    [Fact]
    public void A_bot_walks_around_a_wall_to_attack_its_enemy()
    {
        TestMap map = new();
        map.Add(TestMap.Box(1000, 1000, 50, 200));
        // Blocks x from 8.4 to 11.6 and z from 7 to 13, the wall with a margin of about one unit.
        // The bot at 8 and the enemy at 12 stand just outside, on opposite sides.
        map.SetSquares(42, 35, 57, 64, GridMap.Blocked);
        using Arena arena = new(map, GameModeType.Star, roles: 1);
        arena.Place(18, 18);
        RoleAI bot = AddBot(arena, 0, AIType.Attack, 8, 10);
        Role enemy = AddBot(arena, 1, AIType.Still, 12, 10).model.owner;
        bot.AIAttackNature = 2;
        arena.Wait(FramesUntilFirstDecision(bot));
        arena.Wait(() => enemy.model.Hp < enemy.model.MaxHP, 120);
    }

    [Fact]
    public void A_bot_climbs_a_ledge_and_fights_the_enemy_on_it()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1);
        BaseConfig_Fix ledge = arena.Find("Ledge");
        Role enemy = arena.Role(1);
        enemy.AddTag(TagType.Climb);
        // The enemy needs the Climb tag to get up, and so does the bot below. The enemy goes on
        // past the centre of the ledge, so it doesn't stand on the edge where it climbed.
        arena.PlaceWestOf("Ledge").Steer(0, StateType.HighLand).Steer(0, () => enemy.model.coord.x > ledge.x);
        RoleAI bot = AddBot(arena, 1, AIType.Attack, ledge.x + 4, ledge.z);
        bot.model.owner.AddTag(TagType.Climb);
        bot.AIAttackNature = 3;
        arena.Wait(() => enemy.model.Hp < enemy.model.MaxHP / 2, 900);
    }

    [Fact]
    public void A_bot_with_a_full_star_attacks_while_it_runs_to_the_base()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1);
        arena.Place(1, 38);
        RoleAI bot = AddBot(arena, 0, AIType.Attack, 11, 9);
        Role enemy = AddBot(arena, 1, AIType.Still, 14, 12).model.owner;
        bot.AIAttackNature = 2;
        bot.model.SetStarPower(RoleModel.s_StarTransValue);
        arena.Wait(FramesUntilFirstDecision(bot));
        // A full star enables the star skill, so the skill being off again tells that the star was
        // delivered.
        arena.Wait(() => !bot.model.EnableStarSkill, 75);
        Assert.True(enemy.model.Hp < enemy.model.MaxHP);
    }

    [Fact]
    public void A_bot_with_a_full_star_attacks_nobody_while_its_base_is_closer()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1);
        arena.Place(1, 38);
        VictoryConfig_Fix home = GameMain.s_gameConfig.listVictories.First(home => home.vc.teamID == 0);
        // The base is 4 units from the bot. The enemy is 4 to the right and 2 up, about 4.5 units
        // away, so the base is just closer.
        RoleAI bot = AddBot(arena, 0, AIType.Attack, home.x + 4, home.z);
        AddBot(arena, 1, AIType.Still, home.x + 8, home.z + 2);
        bot.AIAttackNature = 2;
        bot.model.SetStarPower(RoleModel.s_StarTransValue);
        arena.Wait(() => !bot.model.EnableStarSkill, 90);
        Assert.DoesNotContain(bot.model.owner.skills, static skill => skill?.skillCD > 0);
    }

    [Fact]
    public void A_bot_carries_a_full_star_to_its_base()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1);
        arena.Place(1, 38);
        RoleAI bot = AddBot(arena, 0, AIType.Greedy, 12, 5);
        bot.model.SetStarPower(RoleModel.s_StarTransValue);
        arena.Wait(() => !bot.model.EnableStarSkill, 300);
    }

    [Fact]
    public void A_bot_attacks_the_nearest_enemy_even_while_it_chases_another()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1);
        arena.Place(18, 18);
        RoleAI bot = AddBot(arena, 0, AIType.Attack, 10, 10);
        AddBot(arena, 1, AIType.Still, 8, 10);
        bot.AttackTarget = AddBot(arena, 1, AIType.Still, 10, 14).model.owner;
        bot.model.SetEnergy(0);
        bot.brain!.AttackTarget();
        // The nearest enemy is 2 units to the left, which is 180 degrees. The chased one, 4 units
        // away in the direction of z, would give 90.
        Assert.Equal(180, bot.model.Facing2Angle());
    }

    [Fact]
    public void A_bot_that_killed_its_enemy_goes_for_the_star()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1);
        arena.Place(18, 18);
        arena.Battle.gameStar.CreateStar(301, 20, 20, new(10, 0, 10), 0, AreaTerrainType.Empty)!.Init(null);
        RoleAI bot = AddBot(arena, 0, AIType.Attack, 5, 10);
        Role enemy = AddBot(arena, 1, AIType.Still, 3, 10).model.owner;
        bot.AIAttackNature = 2;
        arena.Wait(() => bot.AttackTarget == enemy);
        enemy.AddHP(-10000, new());
        // The limit is the respawn time, so the bot must be on its way to the star before its
        // enemy can return.
        arena.Wait(() => bot.model.coord.x > 8, arena.Match.revive_frame);
    }

    [Fact]
    public void A_bot_goes_for_the_oldest_star_that_it_can_reach_on_foot()
    {
        TestMap map = new();
        map.AddGround(AreaTerrainType.Water, TestMap.Box(1000, 300, 200, 200));
        CollideConfig rock = TestMap.Box(1000, 1700, 200, 200);
        (rock.canClimb, rock.heightClimb) = (true, 100);
        map.Add(rock);
        using Arena arena = new(map, GameModeType.Star, roles: 1);
        arena.Place(18, 18);
        // The order of creation decides here. The star at z = 3 lies in the water and the one at
        // 17 on the rock, which a bot without the Climb tag can't reach. Of the other two, the one
        // at 10 is older.
        foreach (int z in new[] { 3, 17, 10, 11 }) arena.Battle.gameStar.CreateStar(301, 20, 2 * z, new(10, 0, z), 0, AreaTerrainType.Empty)!.Init(null);
        RoleAI bot = AddBot(arena, 0, AIType.Greedy, 5, 10);
        arena.Wait(FramesUntilFirstDecision(bot));
        Assert.Equal(new FixVec3(10, 0, 10), bot.targetCoord);
    }

    [Fact]
    public void A_bot_that_finds_no_destination_on_land_chooses_one_in_the_water()
    {
        TestMap map = new();
        map.AddGround(AreaTerrainType.Water, TestMap.Box(1000, 1000, 1000, 1000));
        using Walk walk = new(map);
        int draws = 0;
        MathUtil.SetRandomSeed(1, (_, _, _, _, _) => draws++);
        RoleAI bot = AddBot(walk, 0, AIType.Greedy, 10, 10);
        bot.brain!.SetRandomTargetCoord();
        // The search for land is limited: after 50 random numbers it settles for a place in the
        // water instead of going on forever.
        Assert.Equal((50, false), (draws, bot.brain.IfNothingToDo()));
    }

    [Fact]
    public void A_bot_uses_its_ready_skills_in_reverse_order_except_the_star_skill()
    {
        using Walk walk = new(new TestMap());
        RoleAI bot = AddBot(walk, 0, AIType.Attack, 12, 12);
        Role owner = bot.model.owner;
        bot.AttackTarget = walk.Role;
        // The star skill occupies slot 4 and borrows the data of the first skill. Apart from its
        // slot, it is therefore no less usable than that one.
        RoleSkill star = new(owner, SkillOpType.Skill5);
        star.Init(owner.skills[0]!.meta!.id);
        owner.skills[4] = star;
        owner.skills[1]!.skillCD = 1;
        foreach (int slot in new[] { 0, 2 }) owner.skills[slot]!.skillCD = 0;
        List<int> used = [];
        for (int i = 0; i <= (int)EventMessageType.Skill_5_Use; i++)
        {
            // A for loop has a single variable that all its lambdas would share. Without this
            // copy, every listener would record the value that i has after the loop.
            int type = i;
            GameMain.s_eventManager.AddEventListener(type, _ => used.Add(type), false);
        }
        bot.brain!.AttackTarget();
        // Slot 2 comes before slot 0. Slot 1 is missing because it is cooling down, and slot 4
        // because it holds the star skill.
        Assert.Equal([(int)EventMessageType.Skill_3_Use, (int)EventMessageType.Skill_1_Use], used);
    }

    [Fact]
    public void A_bot_that_climbed_a_rock_walks_straight_over_it()
    {
        TestMap map = new();
        CollideConfig rock = TestMap.Box(1000, 1000, 400, 400);
        (rock.canClimb, rock.heightClimb) = (true, 100);
        map.Add(rock);
        using Walk walk = new(map);
        walk.Place(19, 1);
        RoleAI bot = AddBot(walk, 0, AIType.Greedy, 5, 10);
        bot.model.owner.AddTag(TagType.Climb);
        FixVec3 beyond = new(17, 0, 10);
        walk.Wait(() =>
        {
            // Set again in every frame until the bot is on the rock, so that no decision on the
            // way up can replace it. Afterwards the bot must keep it by itself for 30 frames.
            bot.targetCoord = beyond;
            return bot.model.HasState(StateType.HighLand);
        }, 90);
        walk.Wait(30);
        Assert.Equal(beyond, bot.targetCoord);
    }

    [Fact]
    public void Wandering_bots_leave_the_poison_and_stay_out_of_it()
    {
        using Arena arena = new(new TestMap(), GameModeType.Jedi, roles: 1);
        Poison poison = arena.Battle.match.GetPoisionManager()!.poison;
        (poison.left, poison.right, poison.bottom, poison.top, poison.speed) = (6, 14, 6, 14, 0);
        RoleAI bot = AddBot(arena, 1, AIType.Greedy, 4, 10);
        int poisoned = 0;
        for (int i = 0; i < 900; i++)
        {
            arena.Wait(1);
            if (poison.CheckPoison(bot.model.coord)) poisoned++;
        }
        // The bot starts 2 units inside the poison, so at least one poisoned frame must be
        // counted, or the check itself doesn't work. At most 150 of the 900 frames, 10 of 60
        // seconds, may be spent there.
        Assert.InRange(poisoned, 1, 150);
    }

    [Fact]
    public void Wandering_bots_never_get_stuck_at_a_border_or_shore()
    {
        using Walk walk = new() { TellsRoutes = false };
        RoleAI[] bots = [.. Enumerable.Range(0, 5).Select(i => AddBot(walk, 0, AIType.Greedy, 4 + i * 8, 14))];
        walk.Place(1, 38);
        for (int tenSeconds = 0; tenSeconds < 30; tenSeconds++)
        {
            FixVec3[] before = [.. bots.Select(bot => bot.model.coord)];
            walk.Wait(150);
            // Compares the positions every 150 frames, for five minutes in all. A bot may pause
            // briefly, but one that ends a round exactly where it began it counts as stuck.
            for (int i = 0; i < bots.Length; i++) Assert.True(before[i] != bots[i].model.coord, $"Bot {i} stayed at {before[i]}.");
        }
    }
}
