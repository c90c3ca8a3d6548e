using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Maps of 20 x 20 units, on which every template is 2 wide, 1 high and 4 deep.</summary>
public sealed class MapBakerTests : IDisposable
{
    private static readonly string[] s_templates = ["Block", "Ledge", "Crate", "CrateRuin", "Bridge", "Grass", "Victory", "Spawn", "Climb", "Dive"];

    private readonly ContentFolder _content = new([.. s_templates.Select(name => ($"Prefab/Environment/{name}.prefab", "MeshRenderer\n  Mesh\n    box 2 1 4"))]);
    private readonly GameConfig _tables = new();

    public MapBakerTests()
    {
        _tables.roleMetas.Add(new RoleMeta { id = 1, radius = Fix.Ratio(2, 5) });
        _tables.holeMetas.Add(new HoleMeta { id = 7, name = "Hole", radius = Fix.Ratio(1, 2) });
        _tables.dynamicMetas.Add(new DynamicMeta { id = 101, name = "Berry" });
        _tables.dynamicMetas.Add(new DynamicMeta { id = 401, name = "Slime", type = DynamicItemType.Role });
    }

    public void Dispose() => _content.Dispose();

    private MapBaker Bake(string rows)
    {
        List<string> mistakes = [];
        MapBaker? map = Bake(rows, mistakes);
        Assert.Empty(mistakes);
        return map!;
    }

    private MapBaker? Bake(string rows, List<string> mistakes, string spawns = "both\n  spawn 4 2\n  spawn 6 2\n  spawn 8 2\n") =>
        MapBaker.Bake(ContentLine.Parse("Test.map", "size 20 20\n" + spawns + rows), "Test", 1, _tables, mistakes);

    /// <summary>The walkability of a place for a radius level.</summary>
    private static byte Walk(MapBaker map, int level, double x, double z) => map.Asset.listGridMap[level - 1].map[(int)(z * 5) + (int)(x * 5) * 100];

    [Fact]
    public void What_blocks_is_as_large_as_it_looks()
    {
        CollideConfigAsset map = Bake("block 10 6\nblock 10 14 turn 90 size 6 3\ncrate 16 10 round hits 3").Asset;
        Assert.Equal([(1000, 600, 100, 200), (1000, 1400, 300, 150), (1600, 1000, 100, 200)], map.listCollideConfigs.Select(thing => (thing.centerX, thing.centerZ, thing.rect_AngleW, thing.rect_AngleH)));
        CollideConfig crate = map.listCollideConfigs[2];
        Assert.Equal((AreaShapeType.Sphere, 200, 3, 1, "", true), (crate.gridAreaType, crate.sphere_Radius, crate.ruinTimes, crate.firmness, crate.nameHurt, crate.nameRuin.StartsWith("CrateRuin")));
    }

    [Fact]
    public void The_grids_tell_where_a_role_can_stand()
    {
        MapBaker map = Bake("block 6 8\nledge 14 8\nwater 0 14 to 20 16\nbridge 10 15");
        Assert.Equal((0, 1, 1), (Walk(map, 1, 7.7, 8), Walk(map, 2, 7.5, 8), Walk(map, 1, 7.3, 8)));
        Assert.Equal((2, 2, 0), (Walk(map, 1, 14, 8), Walk(map, 1, 15.3, 8), Walk(map, 1, 15.7, 8)));
        Assert.Equal((2, 0, 0), (Walk(map, 1, 5, 15), Walk(map, 1, 10, 15), Walk(map, 1, 5, 13.9)));
        Assert.Equal((1, 0, 1), (Walk(map, 1, 0.3, 2), Walk(map, 1, 0.5, 2), Walk(map, 6, 0.5, 2)));

        TerrainGrid ground = map.Asset.terrainGrid;
        Assert.Equal((7, 0, 0), (ground.map[15 + 8 * 20], ground.map[15 + 9 * 20], ground.map[13]));
        Assert.Equal(AreaTerrainType.Water, ground.listTerrainGridInfo[7].type);
        Assert.Equal([1], map.Asset.listGridCell[4 + 3 * 10].listCollideIDs);
        Assert.Null(map.Asset.listGridCell[4 + 4 * 10].listCollideIDs);
    }

    [Fact]
    public void Both_teams_have_the_same_side()
    {
        CollideConfigAsset map = Bake("both\n  victory 5 6 team 0\n  climb 8 5 to 9 6 land 12 8\n  dive 2 6 to 4 7 z 9.5\nwater 0 9 to 20 11\nonly 2\n  block 10 10").Asset;
        Assert.Equal([(500, 600, 0), (1500, 1400, 1)], map.listVictoryConfigs.Select(area => (area.centerX, area.centerZ, area.teamID)));
        Assert.Equal([(1, 1200, 800), (3, 800, 1200)], map.listClimbConfigs.Where(area => area.climbAreaType == ClimbAreaType.Fall).Select(area => (area.id, area.centerX, area.centerZ)));
        Assert.Equal([950, 1050], map.listDiveConfigs.Select(area => area.coordValue));
        Assert.Equal(3, map.listRoleGeneraterConfigs.Count(spawn => spawn.teamID == 1));
        Assert.Empty(map.listCollideConfigs);
    }

    // Bots take the first star in the list. If all of one side came first, both teams would fight there.
    [Fact]
    public void Neither_side_of_the_map_gets_its_stars_first()
    {
        CollideConfigAsset map = Bake("both\n  item Berry 2 1 to 17 2 apart 6\n  item Slime 7 8 to 14 8.4 apart 3\nblock 11.5 8 size 6 2").Asset;
        (int, int)[] berries = [(35, 37), (4, 2), (16, 2), (23, 37), (11, 37), (28, 2)];
        (int, int)[] slimesBesideTheBlock = [(25, 23), (14, 16), (19, 23), (13, 23)];
        Assert.Equal([.. berries, .. slimesBesideTheBlock], map.listDynamicConfigs.Select(item => (item.gridStartX, item.gridStartZ)));
    }

    [Fact]
    public void Things_appear_only_where_they_can_lie()
    {
        CollideConfigAsset map = Bake("item Berry 1 6 to 19 18 apart 2\nledge 10 8\nhole 5 16\nhole 15 16\nwater 0 12 to 20 14\nbridge 10 13").Asset;
        List<(int, int)> places = [];
        foreach (DynamicConfig items in map.listDynamicConfigs)
        {
            for (int x = items.gridStartX; x < items.gridStartX + items.gridNumX; x += items.gridGap)
            {
                for (int z = items.gridStartZ; z < items.gridStartZ + items.gridNumZ; z += items.gridGap) places.Add((x / 2, z / 2));
            }
        }
        // Rows of nine, from the lowest z on; x marks what stays empty.
        string[] rows = [.. Enumerable.Range(0, 6).Select(z => string.Concat(Enumerable.Range(0, 9).Select(x => places.Contains((1 + x * 2, 6 + z * 2)) ? '.' : 'x')))];
        Assert.Equal(["....x....", "....x....", ".........", "xxxx.xxxx", ".........", "..x....x."], rows);
        Assert.Equal(places.Count, places.Distinct().Count());
        Assert.True(map.listDynamicConfigs.Count <= 12);
    }

    [Theory]
    [InlineData("blok 10 6", "blok: no such thing can stand on a map: did you mean \"block\"?")]
    [InlineData("both block 10 6", "both: what belongs to it stands in lines of its own below, deeper")]
    [InlineData("only 1\nblock 10 6", "only: what belongs to it stands in lines of its own below, deeper")]
    [InlineData("block 10", "block: needs a place: x and z")]
    [InlineData("block 10 6 hits 2", "block: \"hits\" means nothing here")]
    [InlineData("block Rock 10 6", "block: there is no template Prefab/Environment/Rock.prefab")]
    [InlineData("block 10 6 turn 45", "block: what isn't \"round\" turns by 90 degrees")]
    [InlineData("block 19.5 6", "block: reaches beyond the edge of the map")]
    [InlineData("crate 10 6 firmness 0", "crate: \"hits\" and \"firmness\" must be above 0, or nothing breaks it")]
    [InlineData("ledge 10 17.5", "ledge: needs 0.8 of free ground around it, where roles that drop off it land; the edge of the map is in the way")]
    [InlineData("ledge 10 10\nblock 12.5 10", "ledge: needs 0.8 of free ground around it, where roles that drop off it land; the block at 12.5 10 is in the way")]
    [InlineData("water 0 14 to 20 15.5", "water: must lie on whole units")]
    [InlineData("water 0 14 to 20 16\nbridge 10.5 15", "bridge: its sides must lie on whole units, as the water beside it does: move it by 0.5")]
    [InlineData("water 0 12 to 20 17\nbridge 10 15.5", "bridge: reaches from 9 13.5 to 11 17.5, not from bank to bank: move it, or stretch it with \"size\"")]
    [InlineData("water 0 14 to 20 16\ncrate 10 15", "crate: can't stand in the water")]
    [InlineData("water 0 14 to 20 16\ncrate 10 11", "water: needs 1.1 of free ground around it, where roles that come out of it land; the crate at 10 11 is in the way")]
    [InlineData("water 0 14 to 20 16\ndive 4 13 to 6 13.8 z 15", "dive: needs 0.41 of free ground around it, where roles must come to it before they touch the water; the water at 10 15 is in the way")]
    [InlineData("water 0 14 to 20 16\ndive 4 12 to 6 13 z 17", "dive: ends from 4 17 to 6 17, where not all is water")]
    [InlineData("water 5 14 to 20 16\ndive 4 12 to 6 13 z 15", "dive: ends from 4 15 to 6 15, where not all is water")]
    [InlineData("water 0 14 to 20 14.4", "water: must lie on whole units")]
    [InlineData("grass 4 8 to 6.5 10", "grass: must lie on whole units")]
    [InlineData("hole 10 10", "hole: a hole needs another one to lead to")]
    [InlineData("hole 10 10\nhole 11 10", "hole: needs 0.5 of free ground around it, where roles that come out of it land; the hole at 11 10 is in the way")]
    [InlineData("hole 10 10\nhole 19.2 10", "hole: needs 0.5 of free ground around it, where roles that come out of it land; the edge of the map is in the way")]
    [InlineData("climb 8 5 to 9 6 land 0.2 10", "climb: 0.2 10 must be free for a role; the edge of the map is in the way")]
    [InlineData("climb 8 5 to 9 6 land 10 10\nblock 10 10", "climb: 10 10 must be free for a role; the block at 10 10 is in the way")]
    [InlineData("block 12 5", "size: 12 3 must be free for a role; the block at 12 5 is in the way")]
    [InlineData("victory 10 10 team 0", "size: team 1 has no \"victory\" to bring its stars to")]
    [InlineData("item Pear 10 10 to 14 14 every 90", "item: the tables have no item named \"Pear\"")]
    [InlineData("item Berry 10 10 to 14 14 every 0", "item: without \"times\" it needs \"every\": the logic frames from one to the next")]
    [InlineData("item Berry 10 10 to 14 14 every 90 times 999999999", "item: \"times\" is at most 10000: without it the item comes for as long as the battle lasts")]
    [InlineData("item Berry 10 10 to 14 14 every 14", "item: \"every\" is at least 15: what is taken comes back after a second at the earliest")]
    [InlineData("item Berry 10 14.5\nwater 0 14 to 20 16", "item: has no room here; the water at 10 15 is in the way")]
    [InlineData("poison\nwater 0 9 to 20 11", "poison: 10 10 must be free for a role; the water at 10 10 is in the way")]
    [InlineData("show Block 10 10", "show: Block is 1 high and blocks nobody: it can only stand beyond the edge of the map")]
    [InlineData("show Grass 0 0 to 9 9 apart 0", "show: \"apart\" must be at least 0.5")]
    [InlineData("patch dark 0 0 to 9 9 apart -1", "patch: \"apart\" must be at least 0.5")]
    [InlineData("show Grass 0 0 to 900 900", "show: reaches beyond -25 -25 to 45 45, which is all that can be seen")]
    [InlineData("block 10 99999999999", "block: 99999999999 lies far beyond the map")]
    [InlineData("crate 10 6 hits 3000000000", "crate: \"hits\" needs a smaller number")]
    [InlineData("water 0 14 to 20 16\nspawn 5 15", "spawn: 5 15 must be free for a role; the water at 10 15 is in the way")]
    [InlineData("spawn 10 10 team 7", "spawn: \"team\" is 0 or 1")]
    [InlineData("size 30 30", "size: a map has only one")]
    [InlineData("poison 10 10", "poison: takes no place: the numbers behind it mean nothing")]
    [InlineData("block 10 6\nitem Berry 300 6", "item: has no room here; the edge of the map is in the way")]
    [InlineData("item Slime 12.7 12\nblock 14 12", "item: has no room here; the block at 14 12 is in the way")]
    public void What_would_break_a_battle_is_refused(string rows, string message)
    {
        List<string> mistakes = [];
        Assert.Null(Bake(rows, mistakes));
        string told = mistakes[0];
        Assert.Matches(@"^Test\.map:\d+: ", told);
        Assert.Equal(message, told[(told.IndexOf(' ') + 1)..]);
    }

    [Fact]
    public void All_that_is_wrong_is_told_at_once()
    {
        List<string> mistakes = [];
        Bake("both\n  blok 10 6\nblock 10", mistakes);
        Assert.Equal(["Test.map:7: blok: no such thing can stand on a map: did you mean \"block\"?", "Test.map:8: block: needs a place: x and z"], mistakes);
        mistakes.Clear();
        Bake("both\n  crate 19.5 8", mistakes, "spawn 4 4\n");
        Assert.Equal(["Test.map:4: crate: reaches beyond the edge of the map", "Test.map:1: size: a map needs 6 \"spawn\", also for matches of fewer roles, and there are 1"], mistakes);
    }

    [Fact]
    public void A_free_place_is_one_where_the_battle_lets_a_role_stand()
    {
        using FrameworkRun run = new();
        GameConfig config = GameMain.s_gameConfig = new GameConfig();
        Assert.True(config.Build(Bake("block 10 9\nblock 5 14 round\ncrate 15.3 14.7 round").Asset));
        CollisionManager collision = new();
        collision.Init();
        for (int level = 1; level <= CollisionManager.Levels; level++)
        {
            for (int x = 0; x < TerrainParam.s_gridMapNumX; x++)
            {
                for (int z = 0; z < TerrainParam.s_gridMapNumZ; z++)
                {
                    PosInfo place = new(CollisionManager.CentreOfMapSquare(x), CollisionManager.CentreOfMapSquare(z), CollisionManager.RadiusOfLv(level));
                    if (collision.GetMap(level)!.getMap(x, z) == GridMap.Free) Assert.True(collision.IsPosLegal(place, false), $"level {level}, {place.x} {place.z}");
                }
            }
        }
    }

    [Fact]
    public void Variants_are_whole_numbers_wherever_they_stand()
    {
        Assert.Equal([1], MapBaker.Variants(ContentLine.Parse("Test.map", "size 20 20")));
        Assert.Equal([3, 1], MapBaker.Variants(ContentLine.Parse("Test.map", "only 3\nboth\n  only 1\n    crate 4 4\n  only 3")));
        foreach (string name in (string[])["two", "x/../../../Bullet/y", "-1", ""])
        {
            ContentLine source = ContentLine.Parse("Test.map", "both\n  only " + name);
            Assert.StartsWith("Test.map:2: only: needs the whole number", Assert.Throws<ContentException>(() => MapBaker.Variants(source).ToList()).Message);
        }
    }
}
