/*
 * Feeds short map texts to MapBaker and compares the baked asset, or the messages about mistakes,
 * with values worked out by hand. Both Bake helpers put a size line and spawn points in front of
 * the rows of a test; one expects success, the other hands back the mistakes. Roles, holes and
 * items come from _tables, whose radii decide most of the distances in the messages. One test
 * loads a baked map into the game's CollisionManager, to check that baker and game agree on where
 * roles fit.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Bakes maps of 20 x 20 units with templates that are 2 units wide, 1 high and 4 deep.</summary>
public sealed class MapBakerTests : IDisposable
{
    /// <summary>
    /// The names matter: a row such as "block" uses the template Block unless it names another one,
    /// and a crate finds its ruin in CrateRuin.
    /// </summary>
    private static readonly string[] s_templates = ["Block", "Ledge", "Crate", "CrateRuin", "Bridge", "Grass", "Victory", "Spawn", "Climb", "Dive"];

    /// <summary>
    /// The first file supplies the ground colours, the others are one prefab per template, all with
    /// the same box.
    /// </summary>
    private readonly ContentFolder _content = new([("Art/Game.colours", "ground 8CAB5C\nground.dark 80A053\nground.light 99B768"), .. s_templates.Select(name => ($"Prefab/Environment/{name}.prefab", "MeshRenderer\n  Mesh\n    box 2 1 4"))]);
    private readonly GameConfig _tables = new();

    public MapBakerTests()
    {
        // The largest radius, 0.4, leads to the 0.8 units of free space around a ledge. The second
        // largest, 0.35, leads to the 0.7 units that a path must exceed.
        _tables.roleMetas.Add(new RoleMeta { id = 1, radius = Fix.Ratio(2, 5), skill = [1] });
        _tables.roleMetas.Add(new RoleMeta { id = 2, radius = Fix.Ratio(7, 20), skill = [1] });
        // Has no skill, and the width of paths ignores it: with its radius of 0.1, the limit would
        // be 0.2 and not 0.7.
        _tables.roleMetas.Add(new RoleMeta { id = 3, name = "Mouse", radius = Fix.Ratio(1, 10) });
        _tables.holeMetas.Add(new HoleMeta { id = 7, name = "Hole", radius = Fix.Ratio(1, 2) });
        _tables.dynamicMetas.Add(new DynamicMeta { id = 101, name = "Berry" });
        // A creature rather than a thing to pick up, but maps place both with "item".
        _tables.dynamicMetas.Add(new DynamicMeta { id = 401, name = "Slime", type = DynamicItemType.Role });
    }

    public void Dispose() => _content.Dispose();

    /// <summary>
    /// For maps that must be valid. The result can't be null after the check, because only a map
    /// with mistakes yields null.
    /// </summary>
    private MapBaker Bake(string rows)
    {
        List<string> mistakes = [];
        MapBaker? map = Bake(rows, mistakes);
        Assert.Empty(mistakes);
        return map!;
    }

    private MapBaker? Bake(string rows, List<string> mistakes, string spawns = "both\n  spawn 4 2\n  spawn 6 2\n  spawn 8 2\n") =>
        MapBaker.Bake(ContentLine.Parse("Test.map", "size 20 20\n" + spawns + rows), "Test", 1, _tables, mistakes);

    /// <summary>Returns the <see cref="GridMap"/> value at a position, for roles of the given radius level.</summary>
    private static byte GridValue(MapBaker map, int level, double x, double z) => map.Asset.listGridMap[level - 1].map[(int)(z * 5) + (int)(x * 5) * 100];

    [Fact]
    public void By_default_an_obstacle_is_as_large_as_its_model()
    {
        CollideConfigAsset map = Bake("block 10 6\nblock 10 14 turn 90 size 6 3\ncrate 16 10 round hits 3").Asset;
        // Positions and sizes are in hundredths of a unit, and sizes are halved: a model of 2 x 4
        // gives 100 and 200. An explicit size is that of the turned obstacle, so "size 6 3" gives
        // 300 and 150 despite "turn 90".
        Assert.Equal([(1000, 600, 100, 200), (1000, 1400, 300, 150), (1600, 1000, 100, 200)], map.listCollideConfigs.Select(thing => (thing.centerX, thing.centerZ, thing.rect_AngleW, thing.rect_AngleH)));
        CollideConfig crate = map.listCollideConfigs[2];
        // The radius of a round obstacle is half of its longer side: 4 / 2 = 2 units. Firmness is
        // 1 if the row doesn't set it.
        Assert.Equal((AreaShapeType.Sphere, 200, 3, 1, "", true), (crate.gridAreaType, crate.sphere_Radius, crate.ruinTimes, crate.firmness, crate.nameHurt, crate.nameRuin.StartsWith("CrateRuin")));
    }

    /// <summary>
    /// In these grids, 0 is free, 1 is blocked, and 2 marks ledges and water. A square is 0.2 units
    /// wide, so x = 7.7 falls into column 38.
    /// </summary>
    [Fact]
    public void The_baked_map_stores_where_roles_of_each_size_can_stand()
    {
        MapBaker map = Bake("block 6 8\nledge 14 8\nwater 0 14 to 20 16\nbridge 10 15");
        // The block ends at x = 7. A role of level 1 fits 0.7 units away from it but not 0.3, and
        // one of level 2 doesn't fit at 0.5.
        Assert.Equal((0, 1, 1), (GridValue(map, 1, 7.7, 8), GridValue(map, 2, 7.5, 8), GridValue(map, 1, 7.3, 8)));
        // The ledge ends at x = 15, and its mark is widened by the role's radius like that of a
        // block: 15.3 still has it.
        Assert.Equal((2, 2, 0), (GridValue(map, 1, 14, 8), GridValue(map, 1, 15.3, 8), GridValue(map, 1, 15.7, 8)));
        // Water isn't widened: 13.9 is free although the water starts at 14. The bridge clears the
        // squares that it covers.
        Assert.Equal((2, 0, 0), (GridValue(map, 1, 5, 15), GridValue(map, 1, 10, 15), GridValue(map, 1, 5, 13.9)));
        // The map border blocks too. At 0.5, there is room for level 1 but not for level 6.
        Assert.Equal((1, 0, 1), (GridValue(map, 1, 0.3, 2), GridValue(map, 1, 0.5, 2), GridValue(map, 6, 0.5, 2)));

        TerrainGrid ground = map.Asset.terrainGrid;
        // This grid has squares of one unit and counts z first, unlike the one above: 15 + 8 * 20
        // is x = 8, z = 15, in the water. One column further is the bridge, and 13 is the land at
        // x = 0, z = 13.
        Assert.Equal((7, 0, 0), (ground.map[15 + 8 * 20], ground.map[15 + 9 * 20], ground.map[13]));
        Assert.Equal(AreaTerrainType.Water, ground.listTerrainGridInfo[7].type);
        // Also z first, with cells of two units: 4 + 3 * 10 covers x from 6 to 8 and z from 8 to
        // 10, which the block reaches into. A cell without obstacles has null, not an empty list.
        Assert.Equal([1], map.Asset.listGridCell[4 + 3 * 10].listCollideIDs);
        Assert.Null(map.Asset.listGridCell[4 + 4 * 10].listCollideIDs);
    }

    [Fact]
    public void The_both_section_of_a_map_is_repeated_on_the_opposite_side()
    {
        CollideConfigAsset map = Bake("both\n  victory 5 6 team 0\n  climb 8 5 to 9 6 land 12 8\n  dive 2 6 to 4 7 z 9.5\nwater 0 9 to 20 11\nonly 2\n  block 10 10").Asset;
        // The opposite side is a half turn around the centre: 5 6 becomes 20 - 5 and 20 - 6, which
        // is 15 14. The team changes as well.
        Assert.Equal([(500, 600, 0), (1500, 1400, 1)], map.listVictoryConfigs.Select(area => (area.centerX, area.centerZ, area.teamID)));
        // The Fall areas are at the landing points, 12 8 and its opposite 8 12. Their ids are 1
        // and 3, because each climb takes up two entries.
        Assert.Equal([(1, 1200, 800), (3, 800, 1200)], map.listClimbConfigs.Where(area => area.climbAreaType == ClimbAreaType.Fall).Select(area => (area.id, area.centerX, area.centerZ)));
        // The end of the dive is turned along with it: 9.5 becomes 20 - 9.5 = 10.5.
        Assert.Equal([950, 1050], map.listDiveConfigs.Select(area => area.coordValue));
        Assert.Equal(3, map.listRoleGeneraterConfigs.Count(spawn => spawn.teamID == 1));
        // The only block belongs to variant 2, and variant 1 is baked.
        Assert.Empty(map.listCollideConfigs);
    }

    // Bots go for the first star in the list. If all stars of one side came first, both teams would fight on that side.
    [Fact]
    public void The_order_of_the_items_on_a_map_favours_neither_team()
    {
        // Grid positions are in half units, from 0 to 39, so the opposite of 4 2 is 39 - 4 and 39
        // - 2, which is 35 37. Such pairs stay next to each other in the list, and the side that
        // comes first alternates from pair to pair. The block stands on one side only: it leaves
        // no room for the slimes at 20 16 and 26 16, but their counterparts at 19 23 and 13 23
        // remain.
        CollideConfigAsset map = Bake("both\n  item Berry 2 1 to 17 2 apart 6\n  item Slime 7 8 to 14 8.4 apart 3\nblock 11.5 8 size 6 2").Asset;
        (int, int)[] berries = [(35, 37), (4, 2), (16, 2), (23, 37), (11, 37), (28, 2)];
        (int, int)[] slimesBesideTheBlock = [(25, 23), (14, 16), (19, 23), (13, 23)];
        Assert.Equal([.. berries, .. slimesBesideTheBlock], map.listDynamicConfigs.Select(item => (item.gridStartX, item.gridStartZ)));
    }

    [Fact]
    public void Items_only_spawn_where_there_is_room()
    {
        CollideConfigAsset map = Bake("item Berry 1 6 to 19 18 apart 2\nledge 10 8\nhole 5 16\nhole 15 16\nwater 0 12 to 20 14\nbridge 10 13").Asset;
        List<(int, int)> places = [];
        // One entry describes a rectangle of places that are gridGap apart. The loops expand it,
        // and the division by 2 turns half units into units.
        foreach (DynamicConfig items in map.listDynamicConfigs)
        {
            for (int x = items.gridStartX; x < items.gridStartX + items.gridNumX; x += items.gridGap)
            {
                for (int z = items.gridStartZ; z < items.gridStartZ + items.gridNumZ; z += items.gridGap) places.Add((x / 2, z / 2));
            }
        }
        // Each string is a row of nine possible positions. The letter "x" marks those where no item spawns.
        string[] rows = [.. Enumerable.Range(0, 6).Select(z => string.Concat(Enumerable.Range(0, 9).Select(x => places.Contains((1 + x * 2, 6 + z * 2)) ? '.' : 'x')))];
        // The rows run from z = 6 to z = 16. The ledge takes x = 9 in the first two, the water
        // takes the fourth except for the bridge at x = 9, and the holes take x = 5 and x = 15 in
        // the last.
        Assert.Equal(["....x....", "....x....", ".........", "xxxx.xxxx", ".........", "..x....x."], rows);
        // The rectangles must not overlap, or two items would spawn in one place.
        Assert.Equal(places.Count, places.Distinct().Count());
        // The 42 free places have to be combined into at most 12 entries, not stored one by one.
        Assert.True(map.listDynamicConfigs.Count <= 12);
    }

    /// <summary>
    /// Each case has the rows of a map and the expected message without file and line. For example,
    /// "ledge 10 17.5" is 4 units deep and ends at z = 19.5, only 0.5 from the border, where 0.8
    /// are needed. Mistakes that concern the map as a whole, such as a missing victory area, are
    /// reported under "size".
    /// </summary>
    [Theory]
    [InlineData("blok 10 6", "blok: unknown key: did you mean \"block\"?")]
    [InlineData("both block 10 6", "both: its contents must be on separate, indented lines below it")]
    [InlineData("only 1\nblock 10 6", "only: its contents must be on separate, indented lines below it")]
    [InlineData("block 10", "block: needs a position: x and z")]
    [InlineData("block 10 6 hits 2", "block: unknown option \"hits\"")]
    [InlineData("block 10 6 siez 6 1", "block: unknown option \"siez\": did you mean \"size\"?")]
    [InlineData("block 10 6 size 6,5 1", "\"6,5\" isn't a number: write 6.5")]
    [InlineData("block Rock 10 6", "block: template Prefab/Environment/Rock.prefab not found")]
    [InlineData("block Legde 10 6", "block: template Prefab/Environment/Legde.prefab not found: did you mean \"Prefab/Environment/Ledge.prefab\"?")]
    [InlineData("block 10 6 turn 45", "block: \"turn\" must be a multiple of 90, unless the obstacle is \"round\"")]
    [InlineData("block 19.5 6", "block: reaches outside the map")]
    [InlineData("crate 10 6 firmness 0", "crate: \"hits\" and \"firmness\" must be above 0")]
    [InlineData("ledge 10 17.5", "ledge: needs 0.8 units of free space around it, because roles that jump down land there: the map border is in the way")]
    [InlineData("ledge 10 10\nblock 12.5 10", "ledge: needs 0.8 units of free space around it, because roles that jump down land there: the block at 12.5 10 is in the way")]
    [InlineData("water 0 14 to 20 15.5", "water: its edges must be at whole units")]
    [InlineData("water 0 14 to 20 16\nbridge 10.5 15", "bridge: the sides next to the water must be at whole units: move it by 0.5")]
    [InlineData("water 0 12 to 20 17\nbridge 10 15.5", "bridge: only reaches from 9 13.5 to 11 17.5, not from bank to bank: move it, or stretch it with \"size\"")]
    [InlineData("water 0 14 to 20 16\ncrate 10 15", "crate: can't be in the water")]
    [InlineData("water 0 14 to 20 16\ncrate 10 11", "water: needs 1.1 units of free space around it, because roles that come out land there: the crate at 10 11 is in the way")]
    [InlineData("water 0 14 to 20 16\ndive 4 13 to 6 13.8 z 15", "dive: needs 0.41 units of free space around it, because roles must reach it before they touch the water: the water at 10 15 is in the way")]
    [InlineData("water 0 14 to 20 16\ndive 4 12 to 6 13 z 17", "dive: must end in water, but there is land between 4 17 and 6 17")]
    [InlineData("water 5 14 to 20 16\ndive 4 12 to 6 13 z 15", "dive: must end in water, but there is land between 4 15 and 6 15")]
    [InlineData("water 0 14 to 20 14.4", "water: its edges must be at whole units")]
    [InlineData("grass 4 8 to 6.5 10", "grass: its edges must be at whole units")]
    [InlineData("water 0 14 to 20 16\nbridge 10 15\ngrass 9 10 to 11 13", "grass: needs 0.4 units of free space around it, because roles that touch a bridge can't hide: the bridge at 10 15 is in the way")]
    [InlineData("hole 10 10", "hole: needs another hole to lead to")]
    [InlineData("hole 10 10\nhole 11 10", "hole: needs 0.5 units of free space around it, because roles that come out land there: the hole at 11 10 is in the way")]
    [InlineData("hole 10 10\nhole 19.2 10", "hole: needs 0.5 units of free space around it, because roles that come out land there: the map border is in the way")]
    [InlineData("climb 8 5 to 9 6 land 0.2 10", "climb: 0.2 10 must be free for a role, but the map border is in the way")]
    [InlineData("climb 8 5 to 9 6 land 10 10\nblock 10 10", "climb: 10 10 must be free for a role, but the block at 10 10 is in the way")]
    [InlineData("block 12 5", "size: 12 3 must be free for a role, but the block at 12 5 is in the way")]
    [InlineData("victory 10 10 team 0", "size: team 1 needs a \"victory\", where it delivers its stars")]
    [InlineData("victory 10 10", "victory: needs the team that delivers its stars here, such as \"team 0\"")]
    [InlineData("victory 8 10 team 0\nvictory 9 10 team 1", "victory: overlaps the victory at 9 10, which belongs to the other team: make them smaller, or move them apart")]
    [InlineData("item Pear 10 10 to 14 14 every 90", "item: unknown item \"Pear\"")]
    [InlineData("item Bery 10 10 to 14 14 every 90", "item: unknown item \"Bery\": did you mean \"Berry\"?")]
    [InlineData("item Berry 10 10 to 14 14 every 0", "item: needs \"times\", or \"every\" with the logic frames between two spawns")]
    [InlineData("item Berry 10 10 to 14 14 every 90 times 999999999", "item: \"times\" must be at most 10000. Without it, the item spawns until the battle ends")]
    [InlineData("item Berry 10 10 to 14 14 every 14", "item: \"every\" must be at least 15 (one second)")]
    [InlineData("item Berry 10 14.5\nwater 0 14 to 20 16", "item: has no room here: the water at 10 15 is in the way")]
    [InlineData("poison\nwater 0 9 to 20 11", "poison: 10 10 must be free for a role, but the water at 10 10 is in the way")]
    [InlineData("show Block 10 10", "show: Block is 1 high and would look like an obstacle: place it outside the map, or make it at most 0.25 high")]
    [InlineData("show Grass 0 0 to 9 9 apart 0", "show: \"apart\" must be at least 0.5")]
    [InlineData("item 10 10", "item: needs the name of an item or creature, such as \"item Berry\"")]
    [InlineData("show 10 10", "show: needs the name of a template")]
    [InlineData("patch 10 10", "patch: must be followed by a colour: dark or light")]
    [InlineData("patch drak 10 10", "patch: must be followed by a colour: dark or light")]
    [InlineData("patch dark 0 0 to 9 9 apart -1", "patch: \"apart\" must be at least 0.5")]
    [InlineData("show Grass 0 0 to 900 900", "show: reaches outside the visible area, which is -25 -25 to 45 45")]
    [InlineData("block 10 99999999999", "block: 99999999999 is far outside the map")]
    [InlineData("crate 10 6 hits 3000000000", "crate: \"hits\" is too large")]
    [InlineData("water 0 14 to 20 16\nspawn 5 15", "spawn: 5 15 must be free for a role, but the water at 10 15 is in the way")]
    [InlineData("spawn 10 10 team 7", "spawn: \"team\" must be 0 or 1")]
    [InlineData("spawn 10 16\nblock 4.65 10 size 9.3 1\nblock 15 10 size 10 1", "spawn: is walled in: leave a path to the other spawn points that is wider than 0.7 units, or a way through crates, a climb or a hole")]
    [InlineData("size 30 30", "size: must occur only once")]
    [InlineData("poison 10 10", "poison: has no position: remove the numbers after it")]
    [InlineData("block 10 6\nitem Berry 300 6", "item: has no room here: the map border is in the way")]
    [InlineData("item Slime 12.7 12\nblock 14 12", "item: has no room here: the block at 14 12 is in the way")]
    public void A_map_with_an_error_is_rejected_with_its_line_and_an_explanation(string rows, string message)
    {
        List<string> mistakes = [];
        Assert.Null(Bake(rows, mistakes));
        // Only the first mistake counts here, since one error can lead to others.
        string told = mistakes[0];
        Assert.Matches(@"^Test\.map:\d+: ", told);
        // The prefix, such as "Test.map:6:", contains no space, so the message starts after the
        // first one. The line number itself is only compared in the tests further down.
        Assert.Equal(message, told[(told.IndexOf(' ') + 1)..]);
    }

    [Fact]
    public void If_a_large_role_needs_more_space_the_error_names_it()
    {
        // Has no skill but still counts as the largest role, unlike the Mouse, which is ignored as
        // the narrowest.
        _tables.roleMetas.Add(new RoleMeta { id = 4, name = "Giant", radius = Fix.Ratio(3, 5) });
        List<string> mistakes = [];
        Bake("ledge 10 10\nblock 12.5 10", mistakes);
        // Twice the radius of 0.6 is 1.2, while the ledge ends at x = 11 and the block starts at
        // 11.5. The message gives the radius in hundredths, hence 60.
        Assert.Equal(["Test.map:6: ledge: needs 1.2 units of free space around it, because roles that jump down land there: the block at 12.5 10 is in the way. This depends on the largest role, Giant: its radius is 60"], mistakes);
    }

    /// <summary>
    /// The blocks leave a gap from 9.28 to 10, which is 0.72 units. The role with a radius of 0.35
    /// gets through, the one with 0.4 doesn't. A gap of exactly 0.7 is rejected in the cases above.
    /// </summary>
    [Fact]
    public void A_spawn_point_is_accepted_if_only_the_narrowest_role_can_leave_it() =>
        Bake("spawn 10 16\nblock 4.64 10 size 9.28 1\nblock 15 10 size 10 1");

    [Fact]
    public void Several_errors_in_a_map_are_reported_together()
    {
        List<string> mistakes = [];
        Bake("both\n  blok 10 6\nblock 10", mistakes);
        // Baking goes on after a mistake. The one inside "both" is listed once, although its
        // contents apply to two sides.
        Assert.Equal(["Test.map:7: blok: unknown key: did you mean \"block\"?", "Test.map:8: block: needs a position: x and z"], mistakes);
        mistakes.Clear();
        Bake("both\n  crate 19.5 8", mistakes, "spawn 4 4\n");
        Assert.Equal(["Test.map:4: crate: reaches outside the map", "Test.map:1: size: a map needs 6 spawn points (\"spawn\"), even for matches with fewer roles, but has 1"], mistakes);
    }

    [Fact]
    public void Roles_can_stand_on_every_cell_that_the_baked_map_marks_as_free()
    {
        using FrameworkRun run = new();
        // CollisionManager.Init takes no arguments and depends on this static configuration, so
        // the map has to be built into it first.
        GameConfig config = GameMain.s_gameConfig = new GameConfig();
        Assert.True(config.Build(Bake("block 10 9\nblock 5 14 round\ncrate 15.3 14.7 round").Asset));
        CollisionManager collision = new();
        collision.Init();
        // Levels start at 1, and the last one is included.
        for (int level = 1; level <= CollisionManager.Levels; level++)
        {
            for (int x = 0; x < TerrainParam.s_gridMapNumX; x++)
            {
                for (int z = 0; z < TerrainParam.s_gridMapNumZ; z++)
                {
                    // The centre stands for the whole square, with the radius that belongs to the
                    // level.
                    PosInfo place = new(CollisionManager.CentreOfMapSquare(x), CollisionManager.CentreOfMapSquare(z), CollisionManager.RadiusOfLv(level));
                    // Checked in one direction only: a square that is marked as blocked may still
                    // have room, but a free one must never put a role inside an obstacle.
                    if (collision.GetMap(level)!.getMap(x, z) == GridMap.Free) Assert.True(collision.IsPosLegal(place, false), $"level {level}, {place.x} {place.z}");
                }
            }
        }
    }

    [Fact]
    public void All_variants_in_a_map_file_are_found_even_if_they_are_nested()
    {
        // A map without "only" still has variant 1.
        Assert.Equal([1], MapBaker.Variants(ContentLine.Parse("Test.map", "size 20 20")));
        // Each number appears once, in the order in which the file first mentions it, including
        // those inside "both".
        Assert.Equal([3, 1], MapBaker.Variants(ContentLine.Parse("Test.map", "only 3\nboth\n  only 1\n    crate 4 4\n  only 3")));
        // Anything but a positive number is refused: a word, a path, a negative number or nothing
        // at all.
        foreach (string name in (string[])["two", "x/../../../Bullet/y", "-1", ""])
        {
            ContentLine source = ContentLine.Parse("Test.map", "both\n  only " + name);
            // ToList goes through the result, so an error that only arises while the variants are
            // being enumerated is caught too.
            Assert.StartsWith("Test.map:2: only: must be followed by the number", Assert.Throws<ContentException>(() => MapBaker.Variants(source).ToList()).Message);
        }
    }
}
