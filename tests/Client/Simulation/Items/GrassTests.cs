/*
 * Checks how tufts of grass are flattened, shake and turn transparent, using the test map's
 * patches in a Walk. Three tests call the GrassManager directly and count its own frames. The
 * tests about transparency instead move roles, let the battle run and render frames, then compare
 * a tuft's shared material with the one it had at the start. A tuft's index counts along its row
 * first, so in a patch two tufts wide, index 2 starts the second row.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class GrassTests
{
    /// <summary>
    /// Advances only the grass, not the whole battle, so no role's movement can disturb the frame
    /// counts the tests rely on.
    /// </summary>
    private static void Run(Walk walk, int frames)
    {
        for (int i = 0; i < frames; i++) walk.Battle.grass.Simulate();
    }

    [Fact]
    public void Flattened_grass_stays_down_for_a_while_and_then_grows_back_to_its_full_height()
    {
        using Walk walk = new(views: true);
        GrassManager grass = walk.Battle.grass;
        GrassConfig patch = walk.Config.listGrasses[0].gc;
        Transform tuft = patch.GetGrassByIndexXZ(0, 1)!.goConfig!.Transform;
        grass.Flaser(patch.id, 1, 30);
        List<float> heights = [];
        // The limit of 100 makes the test fail instead of hanging if the tuft never leaves the map
        // of flattened grass.
        while (grass.mapGrassFlaser[patch.id].Count > 0 && heights.Count < 100)
        {
            grass.Simulate();
            heights.Add(tuft.LocalScale.Z);
        }
        // 51 is 31 frames at a height of 0.2 plus 20 frames of growth, as (1 - 0.2) / 0.04 = 20.
        // The tuft leaves the map in the frame in which it reaches 1.
        Assert.Equal(51, heights.Count);
        Assert.All(heights[..31], height => Assert.Equal(0.2f, height));
        Assert.Equal([0.24f, 0.28f, 0.32f], heights[31..34].Select(height => float.Round(height, 3)));
        Assert.Equal(1, heights[^1]);
    }

    [Fact]
    public void Stepping_on_grass_that_is_growing_back_flattens_it_again()
    {
        using Walk walk = new();
        GrassManager grass = walk.Battle.grass;
        int id = walk.Config.listGrasses[0].gc.id;
        Dictionary<int, GrassManager.Main> flat = grass.mapGrassFlaser[id];
        grass.Flaser(id, 1, 10);
        // With a duration of 10 the tuft stays down for 11 frames and grows for 20, so after 30
        // frames it is one frame short of its full height.
        Run(walk, 30);
        GrassManager.Main tuft = flat[1];
        Assert.True(tuft.endCache);
        // Raising roleNum stands for a role stepping onto the tuft. Once it is lowered again, the
        // tuft needs its full 31 frames once more: still there after 30, gone after 31.
        tuft.roleNum++;
        Run(walk, 5);
        tuft.roleNum--;
        Run(walk, 30);
        Assert.NotEmpty(flat);
        Run(walk, 1);
        Assert.Empty(flat);
    }

    [Fact]
    public void Flattened_grass_does_not_shake()
    {
        using Walk walk = new();
        GrassManager grass = walk.Battle.grass;
        int id = walk.Config.listGrasses[0].gc.id;
        grass.Shake(id, 2);
        grass.Flaser(id, 2, 30);
        // Flattening also cancels a shake that is already under way. The last assertion covers the
        // opposite order, in which the shake must not start.
        Assert.Empty(grass.mapGrassShake[id]);
        Run(walk, 10);
        grass.Flaser(id, 2, 15);
        grass.Shake(id, 2);
        // After 10 of 30 frames, 20 are left. The new request for 15 is shorter, so it must not
        // cut the remaining time.
        Assert.Equal((10, 20), (grass.mapGrassFlaser[id][2].frame, grass.mapGrassFlaser[id][2].duration));
        Assert.Empty(grass.mapGrassShake[id]);
    }

    /// <summary>
    /// From tuft 0, a distance of 1 reaches the first two rows, thus 0 to 3. The huge distance must
    /// be limited to the patch, or the search would run far beyond its six tufts.
    /// </summary>
    [Theory]
    [InlineData(1, new[] { 0, 1, 2, 3 })]
    [InlineData(1_000_000_000, new[] { 0, 1, 2, 3, 4, 5 })]
    public void A_role_can_see_into_the_grass_around_it(int distance, int[] tufts)
    {
        using Walk walk = new();
        Dictionary<int, bool> seen = [];
        // The patch has three rows of two tufts.
        walk.Battle.grass.GetNeighborsIndexes(walk.Config.listGrasses[0].gc.id, 0, distance, seen);
        Assert.Equal(tufts, seen.Keys);
    }

    [Fact]
    public void Grass_shakes_briefly_when_the_player_enters_it_and_is_transparent_around_the_player()
    {
        using Walk walk = new(views: true);
        GrassConfig_Fix patch = walk.Config.listGrasses[0];
        Material? Look(int row) => patch.gc.GetGrassByIndexXZ(row, 0)!.goConfig!.First<Renderer>(true)!.SharedMaterial;
        Material? upright = Look(0);
        // The role starts a quarter of a unit outside the patch's edge at z + h and walks towards
        // lower z until it is a quarter inside, which puts it in row 0.
        walk.Place(patch.x - Fix.Ratio(1, 2), patch.z + patch.h + Fix.Ratio(1, 4)).Steer(270, () => walk.Role.model.Coord.z < patch.z + patch.h - Fix.Ratio(1, 4));
        walk.Wait(2);
        Assert.NotSame(upright, Look(0));
        Assert.Same(upright, Look(2));
        Assert.NotEmpty(walk.Battle.grass.mapGrassShake[patch.gc.id]);
        // Twelve renders of 1/30 s make 0.4 s, in which the shake has to end.
        for (int i = 0; i < 12; i++) walk.Render(1 / 30f);
        Assert.Empty(walk.Battle.grass.mapGrassShake[patch.gc.id]);
        Assert.Same(Look(0), Look(1));

        walk.Steer(90, () => walk.Role.model.GetGrassState() == null);
        for (int i = 0; i < 12; i++) walk.Render(1 / 30f);
        Assert.Same(upright, Look(0));
    }

    [Fact]
    public void Grass_is_opaque_again_when_the_player_has_moved_from_it_into_an_adjacent_patch()
    {
        using Walk walk = new(views: true);
        GrassConfig_Fix left = walk.Config.listGrasses[0], next = walk.Config.listGrasses[1];
        Material? Look(GrassConfig_Fix patch) => patch.gc.GetGrassByIndexXZ(0, 0)!.goConfig!.First<Renderer>(true)!.SharedMaterial;
        Material? upright = Look(left);
        walk.Place(left.x, left.z + left.h + 1).Steer(270, StateType.Grass);
        foreach (GrassConfig_Fix patch in (GrassConfig_Fix[])[left, next])
        {
            // The role's next position is in the other patch, as if the patches were adjacent.
            walk.Role.model.SetNextCoordXZ(patch.x - patch.w + Fix.Ratio(1, 2), patch.z + patch.h - Fix.Ratio(1, 2));
            walk.Wait(3);
            for (int i = 0; i < 12; i++) walk.Render(1 / 30f);
            Assert.NotSame(upright, Look(patch));
        }
        Assert.Same(upright, Look(left));
    }

    [Fact]
    public void Grass_stays_transparent_around_the_player_and_teammates_when_an_enemy_leaves_it()
    {
        using Walk walk = new(views: true);
        GrassConfig_Fix patch = walk.Config.listGrasses[0];
        Material? Look(int row) => patch.gc.GetGrassByIndexXZ(row, 0)!.goConfig!.First<Renderer>(true)!.SharedMaterial;
        Material? upright = Look(0);
        Role friend = walk.AddRole(walk.Role.model.TeamID), opponent = walk.AddRole(walk.Role.model.TeamID + 1);
        foreach (Role role in (Role[])[walk.Role, friend, opponent])
        {
            // With a vision of 0, a role reveals just the row it stands in. The player uncovers
            // row 0, the friend and the opponent row 2, and row 1 stays opaque.
            role.model.VisionInGrass = 0;
            role.model.EnterGrass(patch);
        }
        FixVec3 first = new(patch.x - Fix.Ratio(1, 2), 0, patch.z + patch.h - Fix.Ratio(1, 4));
        FixVec3 last = first with { z = patch.z - patch.h + Fix.Ratio(1, 4) };
        walk.Role.ChangePos(first);
        friend.ChangePos(last);
        opponent.ChangePos(last);
        walk.Wait(2);
        for (int i = 0; i < 12; i++) walk.Render(1 / 30f);
        Assert.Equal([false, true, false], new[] { Look(0), Look(1), Look(2) }.Select(look => look == upright));

        opponent.ChangePos(new(patch.x, 0, patch.z + patch.h + 1));
        walk.Wait(() => opponent.model.GetGrassState() == null, 3);
        // Row 2 must not change, because the friend still stands there after the opponent has
        // gone.
        Assert.Equal([false, true, false], new[] { Look(0), Look(1), Look(2) }.Select(look => look == upright));
    }
}
