/*
 * Plays whole battles on a real map or a small test map and checks the star rules and the
 * repeatability of the simulation. The tests build an Arena, which leaves the battle just before
 * frame 0, then change role 1 directly through its model and let frames pass with Wait, Walk or
 * Step. Where stars are scattered, StarPowerOnGround and the power that the role still holds must
 * add up to the expected total. The last test turns a run into a list of random draws and state
 * hashes and compares such lists.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Complete battles, most of them on the first map with all its items and creatures.</summary>
public sealed class ArenaTests
{
    [Fact]
    public void A_full_star_that_is_delivered_to_the_base_counts_for_the_team()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 2);
        arena.Role(1).model.SetStarPower(100);
        arena.Walk(1, to: arena.VictoryArea(team: 0), atMost: 300);
        Assert.Equal((1, 0), (arena.StarMode.mainTeam.TotalStar, arena.Role(1).model.StarPower));
    }

    [Fact]
    public void A_role_that_carries_a_full_star_collects_no_more_stars()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 2);
        RoleModel role = arena.Role(1).model;
        arena.Wait(30);
        int lying = arena.Battle.stars.Count();
        List<int> worth = [];
        foreach (Star star in arena.Battle.stars.All().OrderByDescending(star => star.model.meta.star_power).ToList())
        {
            // Starting with the most valuable stars fills the role quickly. The loop stops at
            // exactly s_StarTransValue, so a total that went past this limit would not end it.
            arena.Place(star.model.Coord.x, star.model.Coord.z).Wait(2);
            worth.Add(role.StarPower);
            if (role.StarPower == RoleModel.s_StarTransValue) break;
        }
        Assert.Equal((1, true), (role.Star, role.EnableStarSkill));
        // The sorted list equals the recorded one only if the star power never fell while the role
        // was collecting.
        Assert.Equal(worth.Order(), worth);
        arena.Wait(20);
        int left = arena.Battle.stars.Count();
        Assert.True(left < lying);
        Star next = arena.Battle.stars.First()!;
        arena.Place(next.model.Coord.x, next.model.Coord.z).Wait(20);
        Assert.Equal(left, arena.Battle.stars.Count());
    }

    [Fact]
    public void Hits_and_deaths_scatter_the_stars_that_a_role_carries()
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 2);
        RoleModel role = arena.Role(1).model;
        arena.Place(10, 10);
        // Without a catch radius, the role can't pick up its scattered stars again, which would
        // falsify the count on the ground.
        role.CatchRadius = 0;
        int carried = RoleModel.s_StarTransValue - 10;
        role.SetStarPower(carried);
        // Twenty hits of 1/25 of the maximum health take at most 80% of it, so the role loses
        // stars by being hit and not by dying.
        for (int i = 0; i < 20 && role.StarPower == carried; i++) arena.Role(1).AddHP(-role.MaxHP / 25, null);
        int lost = carried - role.StarPower;
        Assert.Equal(lost, StarPowerOnGround(arena));
        Assert.InRange(lost, 1, carried - 1);
        Assert.All(arena.Battle.stars.All(), star => Assert.False(star.model.EnableCollect));
        arena.Wait(15);
        Assert.All(arena.Battle.stars.All(), star => Assert.True(star.model.EnableCollect));

        arena.Role(1).AddHP(-10000, null);
        arena.Wait(GameConst.logicFramesPerSecond);
        // A death drops die_sp_drop_normal in addition to what the role carried. What the role
        // holds by now is counted too.
        Assert.Equal(carried + arena.StarMode.meta.die_sp_drop_normal, StarPowerOnGround(arena) + role.StarPower);
        Assert.Equal(arena.Battle.stars.Count(), arena.Battle.stars.All().Select(star => (star.info.gridX, star.info.gridZ)).Distinct().Count());
    }

    [Theory, InlineData(0), InlineData(5), InlineData(15)]
    public void A_role_respawns_without_the_stars_that_it_drops_however_short_the_respawn_time_is(int frames)
    {
        using Arena arena = new(new TestMap(), GameModeType.Star, roles: 2, rules: match => match.revive_frame = frames);
        RoleModel role = arena.Role(1).model;
        arena.Place(10, 10);
        role.SetStarPower(50);
        arena.Role(1).AddHP(-10000, null);
        int total = 50 + arena.StarMode.meta.die_sp_drop_normal;
        arena.Wait(() => role.Alive);
        Assert.Equal(total, StarPowerOnGround(arena) + role.StarPower);
        // From here on the role collects nothing, so a late second drop would raise the total.
        role.CatchRadius = 0;
        arena.Wait(20);
        Assert.Equal(total, StarPowerOnGround(arena) + role.StarPower);
    }

    private static int StarPowerOnGround(Arena arena) => arena.Battle.stars.All().Sum(star => star.model.meta.star_power);

    [Theory, InlineData(GameModeType.Star), InlineData(GameModeType.Jedi)]
    public void A_battle_takes_the_same_course_whether_or_not_it_is_rendered(GameModeType mode)
    {
        List<string> seen = Run(false);
        Assert.Equal(seen, Run(false));
        Assert.Equal(seen, Run(true));

        List<string> Run(bool views)
        {
            using Arena arena = new("Map1", mode, roles: 6, views) { TellsRoutes = false };
            List<string> frames = [];
            // Logging the draws between the hashes shows which random number differs first when
            // two runs part.
            MathUtil.SetRandomSeed(3, (frame, value, type, _, id) => frames.Add($"{frame} draws {value} for {type} {id}"));
            for (int frame = 0; frame < 450; frame++)
            {
                // The roles run in squares, collect the items on their way, and regularly lose some health.
                foreach (Role role in arena.Battle.roles.All().Where(role => !role.IsNeutral()).ToList())
                {
                    // The direction turns by 90 degrees every 40 frames. For role 2 in frame 85,
                    // it is (2 + 2) * 90 % 360 = 0.
                    arena.Directions[role] = (frame / 40 + role.id) * 90 % 360;
                    if (frame % 50 == role.id) role.AddHP(-role.model.MaxHP / 8, null);
                }
                arena.Step();
                frames.Add($"{frame} {arena.Battle.lockstep.GetHashString()}");
            }
            return frames;
        }
    }
}
