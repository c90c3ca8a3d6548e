/*
 * Runs small arenas in which items come from a map's schedule or are created by hand, then checks
 * their positions, states and events frame by frame. Many tests first wait with the role far away
 * or idle, because an item can't be collected until it has landed and a further second has passed.
 * Items and their objects are pooled, so several tests check that nothing from an earlier use
 * survives. Positions are fixed-point numbers with 65536 raw steps per unit, and a map square is
 * half a unit wide.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Tests how food and stars fall to the ground, are collected and respawn.</summary>
public sealed class ItemTests
{
    private const int Berry = 101, Star1 = 301, Boots = 501;

    // The centre of square (10, 10), where most of these tests place an item.
    private static readonly FixVec3 s_square = new(Fix.Ratio(21, 4), 0, Fix.Ratio(21, 4));

    [Theory, InlineData(Berry), InlineData(Star1)]
    public void An_item_spawns_on_schedule_and_can_be_collected_one_second_after_landing(int kind)
    {
        using Arena arena = new(new TestMap().AddItems(kind, 10, 10, from: 5, every: 60, times: 0), GameModeType.Star, roles: 1);
        // Facing 90 points towards higher z. The role stands half a unit below the item in z, so
        // the item is in front of it and within reach.
        arena.Role(1).model.ChangeFacing(90);
        arena.Place(s_square.x, s_square.z - Fix.Ratio(1, 2)).Wait(5);
        Assert.Null(Find(arena));

        arena.Wait(1);
        Item item = Find(arena)!;
        Assert.Equal((1, s_square.x, s_square.z), (item.id, item.model.Coord.x, item.model.Coord.z));
        // The first height is recorded before the wait, and the condition then adds one for each
        // check, including the last.
        List<int> heights = [Hundredths(item.model.NextCoord.y)];
        arena.Wait(() =>
        {
            heights.Add(Hundredths(item.model.NextCoord.y));
            return item.model.EnableCollect;
        });
        Assert.Equal([61, 23, 0], heights.Take(3));
        // Three heights for the fall (0.61, 0.23 and 0) are followed by one second of logic frames
        // on the ground.
        Assert.Equal(3 + GameConst.logicFramesPerSecond, heights.Count);

        arena.Wait(() => Find(arena) == null, 10);
        arena.Wait(() => Find(arena) != null);
        // The first item was due in frame 5, so with an interval of 60 the next is due in frame
        // 65. It gets a new ID but shares the category object.
        Assert.Equal((65, 2), (arena.Battle.logicFrame, Find(arena)!.id));
        Assert.Same(item.category, Find(arena)!.category);
    }

    /// <summary>
    /// Looks for food first and then for a star, which is enough for a test whose map holds a
    /// single kind.
    /// </summary>
    private static Item? Find(Arena arena) => (Item?)arena.Battle.foods.First() ?? arena.Battle.stars.First();

    private static int Hundredths(Fix units) => (units * 100).toInt();

    // The food's radius is 0.2, and the role's reach is 1.
    [Theory]
    [InlineData(120, 0, true)]
    [InlineData(121, 0, false)]
    [InlineData(1, 119, true)]
    [InlineData(0, 30, false)]
    [InlineData(-30, 0, false)]
    [InlineData(0, 0, false)]
    public void A_role_eats_only_food_that_is_in_front_of_it_and_within_reach(int ahead, int aside, bool eats)
    {
        using Arena arena = new(new TestMap().AddItems(Berry, 10, 10), GameModeType.Star, roles: 1);
        // The role waits far away until the food can be collected, so that the single frame after
        // the next move decides the result.
        arena.Place(15, 15).Wait(30);
        arena.Role(1).model.CatchRadius = 1;
        arena.Role(1).model.ChangeFacing(0);
        // Facing 0 points towards higher x, so a positive ahead puts the food in front. At 1.2
        // units, the sum of radius and reach, it is still eaten, at 1.21 not. Food exactly beside
        // the role, behind it or at its own position isn't in front. With 1 ahead and 119 aside,
        // the distance is about 1.19 and the food is just in front.
        arena.Place(s_square.x - Fix.Ratio(ahead, 100), s_square.z - Fix.Ratio(aside, 100)).Wait(1);
        Assert.Equal(eats, arena.Battle.foods.First()!.model.IsCollect);
    }

    [Fact]
    public void If_two_roles_reach_food_simultaneously_the_one_with_the_lower_ID_gets_it()
    {
        using Arena arena = new(new TestMap().AddItems(Berry, 10, 10), GameModeType.Star, roles: 3);
        // A second food in the same square shows that one role gets both, instead of each role
        // getting one.
        Food special = arena.Battle.gameFood.CreateFood(Berry, 0, 0, s_square, 0, AreaTerrainType.Empty, true)!;
        special.Init(null);
        arena.Wait(30);
        List<(int, int)> eaten = [];
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleFoodCollect, data => eaten.Add((data!.GetInt(EventKey.RoleID), data!.GetInt(EventKey.FoodID))), false);
        // Role 3 is placed before role 2, so that the order of arrival can't explain why role 2
        // wins.
        foreach (int role in (int[])[3, 2])
        {
            arena.Role(role).model.ChangeFacing(0);
            arena.Place(arena.Role(role), s_square.x - Fix.Ratio(1, 2), s_square.z);
        }
        arena.Wait(1);
        // Each pair is a role ID and a food ID. Role 3 gets no event at all.
        Assert.Equal([(2, 2), (2, 1)], eaten);
        arena.Wait(() => arena.Battle.foods.Count() == 0, 10);
    }

    [Fact]
    public void A_script_can_remove_all_items_while_roles_collect_them_and_others_spawn_in_their_places()
    {
        DynamicMeta boots = new() { id = Boots, name = "Boots", type = DynamicItemType.Tool, radius = 1, collect_frame = 30 };
        TestMap map = new();
        int[] kinds = [Berry, Star1, Boots];
        for (int i = 0; i < kinds.Length; i++) map.AddItems(kinds[i], 10, 10 + i, every: 40, times: 2);
        using Arena arena = new(map, GameModeType.Star, roles: 1, items: boots);
        Role role = arena.Role(1);
        role.model.ChangeFacing(90);
        arena.Place(s_square.x, s_square.z - Fix.Ratio(1, 2));
        // These extra berries share the role's surroundings with the scheduled items, so others
        // are still waiting to be handled when the first event clears everything.
        for (int i = 0; i < 3; i++) arena.Battle.gameFood.CreateFood(Berry, 0, 0, s_square, 0, AreaTerrainType.Empty, true)!.Init(null);
        // The listener runs in the middle of collecting and empties all three collections, which
        // the simulation has to survive.
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleFoodCollect, _ =>
        {
            arena.Battle.foods.Destroy();
            arena.Battle.stars.Destroy();
            arena.Battle.tools.Destroy();
        }, false);
        int Count() => arena.Battle.foods.Count() + arena.Battle.stars.Count() + arena.Battle.tools.Count();
        arena.Wait(2);
        // The role must not remain in the Catch state for an item that no longer exists.
        Assert.Equal((0, false), (Count(), role.model.HasState(StateType.Catch)));
        // The role moves away so that it triggers no further event. By frame 42 the second spawn,
        // due in frame 40, has brought one item of each kind.
        arena.Place(15, 15).Wait(40);
        Assert.Equal(kinds.Length, Count());
    }

    [Fact]
    public void A_star_that_is_removed_while_a_role_collects_it_can_spawn_again()
    {
        using Arena arena = new(new TestMap().AddItems(Star1, 10, 10, every: 40, times: 2), GameModeType.Star, roles: 1);
        arena.Wait(30);
        Star star = arena.Battle.stars.First()!;
        // Starts the collection by hand, so that the star is certainly on its way to the role when
        // it is destroyed.
        star.model.IsCollect = true;
        arena.Role(1).EatStar(star);
        arena.Wait(1);
        arena.Battle.gameStar.DestroyAllStar();
        // A component left on the star would go on working when the pool hands the same object out
        // again.
        Assert.Equal((0, 0), (arena.Battle.stars.Count(), star.Components.Count));

        // Move this star to the front of the pool.
        GameStar maker = arena.Battle.gameStar;
        // Each pass takes the first free star and returns it behind the others. As many passes as
        // there are stars ahead of this one bring it to the front, so the next spawn has to use
        // it.
        for (int i = maker.starPool.mapFrees["Star_1"].IndexOf(star); i > 0; i--) maker.RecoveryStarToPool(maker.GetStarFromPool("Star_1")!);
        arena.Wait(30);
        Assert.Same(star, arena.Battle.stars.First());
        Assert.Equal((true, s_square), (star.model.EnableCollect, star.model.Coord));
    }

    [Fact]
    public void A_star_does_not_spawn_inside_an_obstacle_but_can_float_on_water()
    {
        TestMap map = new TestMap().AddItems(Star1, 10, 10).AddItems(Star1, 30, 30);
        // The box is given in hundredths of a unit, so its centre (5.25, 5.25) is the centre of
        // the first star's square.
        map.Add(TestMap.Box(525, 525, 50, 50));
        map.SetSquares(23, 23, 29, 29, GridMap.Blocked);
        map.AddGround(AreaTerrainType.Water, TestMap.Box(1500, 1500, 200, 200));
        using Arena arena = new(map, GameModeType.Star, roles: 1);
        arena.Wait(10);
        // The first star is still found under its scheduled square, although its position has been
        // moved out of the obstacle.
        Star beside = arena.Battle.stars.Get(10, 10)!, floating = arena.Battle.stars.Get(30, 30)!;
        Assert.False(CollisionUtil.CheckCircleCollision(beside.model.Coord, s_square, Fix.Ratio(1, 2), 0));
        // -6553 raw steps are about -0.1 units, so the star floats slightly below ground level.
        Assert.Equal(-6553, floating.model.Coord.y.Raw);
    }

    [Fact]
    public void A_dropped_star_that_lands_in_water_close_to_the_shore_floats()
    {
        TestMap map = new();
        map.AddGround(AreaTerrainType.Water, TestMap.Box(1500, 1500, 200, 200));
        using Arena arena = new(map, GameModeType.Star, roles: 1);
        Star star = arena.Battle.gameStar.CreateStar(Star1, 0, 0, FixVec3.Zero, 0, AreaTerrainType.Empty)!;
        star.Init(null);
        star.componentStarDrop.startCoord = new(10, 0, 15);
        // The water reaches from 13 to 17 in x, so the end of the drop at 13.1 is only 0.1 units
        // from the shore.
        star.componentStarDrop.endCoord = new(Fix.Ratio(131, 10), 0, 15);
        star.AddComponent(star.componentStarDrop, true);
        arena.Wait(() => star.model.EnableCollect, 15).Wait(5);
        Assert.Equal((AreaTerrainType.Water, -6553), (star.model.terrainInfo.type, star.model.Coord.y.Raw));
    }

    [Fact]
    public void One_of_several_star_types_with_the_same_value_is_chosen_at_random()
    {
        DynamicMeta twin = new() { id = 9, name = "Twin", type = DynamicItemType.Star, star_power = 1 };
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 1, items: twin);
        StarPool pool = arena.Battle.gameStar.starPool;
        // Twenty fair draws would all give the same star about once in 500,000 runs. Sorting and
        // reversing puts 301 before 9, whichever is drawn first.
        Assert.Equal([Star1, 9], Enumerable.Range(0, 20).Select(_ => pool.GetStarIDByStarPower(1)).Distinct().Order().Reverse());
        // Star 302 is the one worth 5, and -1 means that no star has the requested value.
        Assert.Equal((302, -1), (pool.GetStarIDByStarPower(5), pool.GetStarIDByStarPower(7)));
    }

    [Fact]
    public void The_state_hash_includes_the_positions_of_items()
    {
        using Arena arena = new(new TestMap().AddItems(Berry, 10, 20).AddItems(Star1, 10, 30), GameModeType.Star, roles: 1);
        arena.Wait(1);
        FixVec3 berry = arena.Battle.foods.First()!.model.Coord, star = arena.Battle.stars.First()!.model.Coord;
        int[] parts = [.. arena.Battle.lockstep.hashes.TakeLast(6)];
        Assert.Equal((berry.x.Raw ^ berry.y.Raw ^ berry.z.Raw, star.x.Raw ^ star.z.Raw), (parts[0], parts[2]));
        // Equal x and z would cancel out to 0 in the star's hash, which would then prove nothing.
        // The items therefore lie in squares whose x and z differ.
        Assert.DoesNotContain(0, new[] { parts[0], parts[2] });
    }

    [Fact]
    public void Scripts_can_access_the_food_in_the_arena_and_in_the_pool()
    {
        using GameRun game = new();
        game.Begin();
        GameRun.Push(100);
        // Assertions in the script check the collections as Lua sees them. The grid's key is gridZ
        // + 1000 * gridX, so square (10, 20) has the key 10020. Taking a food from the pool and
        // returning it must leave the number of free ones unchanged.
        game.Run("""
            local foods, pool = Game.GameLogic.s_foods, Game.GameScene.s_gameFood.foodPool
            local food = foods:First()
            local info, kind = food.info, food.model.meta.name
            assert(foods:Has(info.gridX, info.gridZ) and foods.gridTable[info.gridZ + 1000 * info.gridX] == food)
            assert(not info.IsSpecialFood and pool.mapFoodCategory[kind].meta == food.model.meta)

            local waiting = #pool.mapFrees[kind]
            pool:Recovery(pool:GetFood(kind))
            assert(#pool.mapFrees[kind] == waiting)

            Game.FoodPool.s_shadowEnable = true
            pool:EnableShadow()
            Game.FoodPool.s_shadowEnable = false
            """);
        Assert.True(GameLogic.s_foods.First()!.view!.GoView!.Get<Zorva.Engine.MeshRenderer>()!.CastsShadow);
    }
}
