/*
 * Checks how much star power a hit knocks out of a role and into which stars that power is split.
 * Both steps read the tables in s_mode, and the second one also depends on the star types in the
 * static GameScene.s_gameStar, which SetStarTypes has to replace before Star_Drop is called.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class StarDropTests
{
    private static readonly StarModeMeta s_mode = new()
    {
        listSPDM =
        [
            new() { spMin = 0, spMax = 50, listSPDLM = [new() { dpMin = 0, dpMax = 100, dropStarPro = 101, dropStarMin = 7, dropStarMax = 7 }] },
            new()
            {
                spMin = 50, spMax = 100,
                listSPDLM =
                [
                    new() { dpMin = 0, dpMax = 10, dropStarPro = 0 },
                    new() { dpMin = 10, dpMax = 100, dropStarPro = 101, nodeDropStarMin = Half, nodeDropStarMax = Half },
                ],
            },
        ],
        listSDM = [new() { spMin = 1, spMax = 100, listSDLM = [Stars(1, "current_spd"), Stars(5, "div(current_spd,5)"), Stars(10, "div(current_spd,10)")] }],
    };

    private static ExpressionNode? Half => ExpressionParser.Parse("div(current_spd,2)");

    private static StarDropLevelMeta Stars(int power, string formula) => new() { spValue = power, nodeDropStar = ExpressionParser.Parse(formula) };

    /// <summary>
    /// Each star type gets its power as its id, so the keys in the counts can be read as powers.
    /// </summary>
    private static void SetStarTypes(params int[] powers)
    {
        var kinds = GameScene.s_gameStar.starPool.mapStarPower2StarIDs;
        kinds.Clear();
        foreach (int power in powers) kinds.Add(power, [power]);
    }

    /// <summary>
    /// Damage counts as a percentage of 1000, so 100 is 10%. A value on the border of two rows
    /// belongs to the upper one: 50 carried power and 10% damage give div(40,2) = 20, but 9.9%
    /// gives 0.
    /// </summary>
    [Theory]
    [InlineData(10, 49, 7)]
    [InlineData(100, 50, 20)]
    [InlineData(500, 100, 20)]
    [InlineData(99, 50, 0)]
    [InlineData(500, 101, 0)]
    public void The_star_power_lost_by_a_hit_depends_on_the_damage_and_the_carried_power(int damage, int carried, int lost)
    {
        MathUtil.SetRandomSeed(1, null);
        Assert.Equal(lost, ConfigMetaUtil.StarPower_Drop(s_mode, damage, 1000, carried, 40));
    }

    /// <summary>
    /// 27 is split from the largest star down: two tens leave 7, one five leaves 2. Powers of 1 and
    /// 100 lie on the limits of the table and yield nothing.
    /// </summary>
    [Theory]
    [InlineData(27, "10x2 5x1 1x2", 27)]
    [InlineData(10, "5x2", 10)]
    [InlineData(1, "", 0)]
    [InlineData(100, "", 0)]
    public void The_game_mode_defines_how_lost_star_power_is_split_into_stars(int power, string stars, int total)
    {
        Dictionary<int, int> counts = [];
        SetStarTypes(1, 5, 10);
        Assert.Equal(total, ConfigMetaUtil.Star_Drop(1, s_mode, power, counts));
        Assert.Equal(stars, string.Join(' ', counts.Select(pair => $"{pair.Key}x{pair.Value}")));
    }

    [Fact]
    public void Only_star_types_that_exist_in_the_battle_are_dropped()
    {
        Dictionary<int, int> counts = [];
        SetStarTypes(1, 5);
        Assert.Equal(27, ConfigMetaUtil.Star_Drop(1, s_mode, 27, counts));
        Assert.Equal([5, 1], counts.Keys);
    }
}
