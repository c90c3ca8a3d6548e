/*
 * Builds maps with scheduled entries and checks either the generator's table of frames or the
 * items present after the first frame. The generator maps each logic frame to the entries due in
 * it, and the type of battle and extra time restrict what is created from them.
 */
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>The map's schedule determines which items and creatures spawn, and when.</summary>
public sealed class ScheduleTests
{
    // The match lasts 1000 logic frames, including extra time.
    [Theory]
    [InlineData(0, 300, 0, new[] { 0, 300, 600, 900 })]
    [InlineData(10, 0, 3, new[] { 10, 10, 10 })]
    [InlineData(10, 5, 3, new[] { 10, 15, 20 })]
    [InlineData(7, 0, 0, new[] { 7 })]
    [InlineData(1001, 5, 0, new int[0])]
    [InlineData(300, int.MaxValue, 0, new[] { 300 })]
    [InlineData(300, int.MaxValue, 3, new[] { 300 })]
    public void The_map_determines_when_and_how_often_an_item_spawns(int from, int every, int times, int[] due)
    {
        using Arena arena = new(new TestMap().AddItems(101, 10, 10, from, every, times), GameModeType.Star, roles: 1, Rules);
        // A frame is repeated once per entry, so three items due together in frame 10 read as 10,
        // 10, 10. With times = 0 the item repeats until the match ends, but an interval of 0 then
        // yields a single spawn. An interval of int.MaxValue must not overflow into an earlier
        // frame.
        Assert.Equal(due, arena.Battle.generator.mapFrameIds.SelectMany(frame => Enumerable.Repeat(frame.Key, frame.Value.Count)));
    }

    private static void Rules(MatchMeta match) => (match.total_frame, match.extra_frame) = (900, 100);

    [Fact]
    public void Unknown_items_on_a_map_are_logged_and_all_others_spawn()
    {
        using LogLines log = new();
        TestMap map = new TestMap().AddItems(777, 2, 2).AddItems(101, 10, 20, numX: 2, numZ: 3);
        using Arena arena = new(map, GameModeType.Star, roles: 1);
        arena.Wait(1);
        // The entry covers 2 by 3 squares, and z runs faster than x.
        Assert.Equal([(10, 20), (10, 21), (10, 22), (11, 20), (11, 21), (11, 22)], arena.Battle.foods.All().Select(food => (food.info.gridX, food.info.gridZ)));
        // The unknown entry comes first but uses up no ID.
        Assert.Equal(Enumerable.Range(1, 6), arena.Battle.foods.All().Select(food => food.id));
        Assert.Contains("DynamicGenerater: The map's entry 1 names 777, which the tables don't have.", log);
    }

    [Fact]
    public void In_extra_time_only_creatures_spawn()
    {
        using Arena arena = new(new TestMap().AddItems(101, 10, 10).AddItems(301, 12, 10).AddItems(401, 20, 20), GameModeType.Star, roles: 1);
        arena.Battle.generator.SetIsGenOtherNotGen(DynamicItemType.Role);
        arena.Wait(1);
        // Entry 401 is a creature, which counts among the neutral roles.
        Assert.Equal((0, 0, 1), (arena.Battle.foods.Count(), arena.Battle.stars.Count(), arena.Battle.roles.NeutralCount));
    }

    [Fact]
    public void Stars_spawn_only_in_star_battles()
    {
        using Arena arena = new(new TestMap().AddItems(301, 12, 10), GameModeType.Jedi, roles: 2);
        arena.Wait(1);
        Assert.Equal(0, arena.Battle.stars.Count());
    }
}
