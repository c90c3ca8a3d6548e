/*
 * Checks the random numbers, angles and object IDs that the simulation uses. The random number
 * generator is shared static state, so each test that draws first calls Seed, whose callback also
 * records each number drawn in _recorded.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class MathUtilTests
{
    private readonly List<int> _recorded = [];

    /// <summary>
    /// Both ends are inclusive: 9 and 4 appear below as the upper limits of their ranges.
    /// </summary>
    private static int Draw(int min, int max) => MathUtil.Random(min, max, RandomType.Role_AI, WorldObjectType.Role, 1);

    private void Seed(long seed) => MathUtil.SetRandomSeed(seed, (_, value, _, _, _) => _recorded.Add(value));

    [Fact]
    public void The_same_seed_gives_every_client_the_same_random_numbers()
    {
        Seed(20240601);
        Assert.Equal([9, 1, 9, 5, 8, 6], Enumerable.Range(0, 6).Select(_ => Draw(0, 9)));
        Assert.Equal([4, 2, -3, 3], Enumerable.Range(0, 4).Select(_ => Draw(-3, 4)));
        Seed(5);
        Assert.Equal([961872, 416416450, 367584209, 977978092], Enumerable.Range(0, 4).Select(_ => Draw(0, 1 << 30)));
        // 6 + 4 + 4 draws. Seeding again resets the sequence but doesn't clear this list.
        Assert.Equal(14, _recorded.Count);
    }

    [Fact]
    public void Drawing_from_an_empty_range_does_not_advance_the_random_number_generator()
    {
        Seed(7);
        int first = Draw(0, 1000);
        Seed(7);
        // The maximum is below the minimum, so the minimum comes back and nothing is drawn. The
        // next number is therefore still the first of the sequence.
        Assert.Equal(5, Draw(5, 4));
        Assert.Equal(first, Draw(0, 1000));
        Assert.Equal(5, Draw(5, 5));
        Assert.NotEqual(first, Draw(0, 1000));
    }

    [Fact]
    public void Random_distances_are_multiples_of_a_hundredth_of_a_unit()
    {
        Seed(1);
        Fix drawn = MathUtil.RandomFix(new Fix(0x8000), 1, RandomType.Role_Near, WorldObjectType.Role, 1);
        // Raw 0x8000 is half a unit, so the limits 0.5 and 1 become 50 and 100 hundredths.
        Assert.InRange(_recorded.Single(), 50, 100);
        Assert.Equal(Fix.Ratio(_recorded.Single(), 100), drawn);
    }

    [Fact]
    public void Shuffling_a_list_uses_one_random_number_per_item_and_keeps_all_items()
    {
        Seed(3);
        List<int> items = [1, 2, 3, 4, 5, 6];
        MathUtil.RandomOrder(items);
        Assert.Equal(6, _recorded.Count);
        Assert.NotEqual([1, 2, 3, 4, 5, 6], items);
        Assert.Equal([1, 2, 3, 4, 5, 6], items.Order());
    }

    /// <summary>
    /// Arguments are raw values, with 0x10000 for 1. A y of -655 is about -0.01, or -0.57 degrees,
    /// which gives 359, while -1 is too small to leave 0. Straight down gives 269, not 270, and the
    /// zero vector gives -1.
    /// </summary>
    [Theory]
    [InlineData(0, 0x10000, 0)]
    [InlineData(0x10000, 0, 90)]
    [InlineData(0, -0x10000, 180)]
    [InlineData(-0x10000, 0, 269)]
    [InlineData(-0x10000, 0x10000, 315)]
    [InlineData(-655, 0x10000, 359)]
    [InlineData(-1, 0x10000, 0)]
    [InlineData(0, 0, -1)]
    public void The_direction_of_a_vector_is_a_whole_number_of_degrees(int y, int x, int degrees) => Assert.Equal(degrees, MathUtil.FAtan2(new Fix(y), new Fix(x)));

    [Fact]
    public void Every_battle_numbers_its_objects_from_1()
    {
        // Uses up a number first, so that the 1 below proves that Init resets the counter.
        GameIDGen.NextFoodID();
        GameIDGen.Init();
        Assert.Equal(1, GameIDGen.NextFoodID());
        Assert.Equal(2, GameIDGen.NextFoodID());
        Assert.Equal(1, GameIDGen.NextStarID());
    }
}
