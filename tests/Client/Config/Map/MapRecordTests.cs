/*
 * Checks how map records are converted to fixed point, how cells and tufts are found by index, and
 * how TerrainParam divides a map into grids. TerrainParam.Init sets the map size for the current
 * battle, so tests call it before they use a grid.
 */
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

public class MapRecordTests
{
    [Fact]
    public void Map_positions_and_sizes_are_converted_from_hundredths_of_a_unit()
    {
        var rock = new CollideConfig_Fix(new CollideConfig { centerX = 4000, centerZ = -50, heightY = 1 });
        // Fixed-point values have 65536 steps per unit: 4000 is 40 units, so 40 × 65536 = 2621440,
        // and 1 is 0.01 units, 655.36 steps, stored as 655.
        Assert.Equal((2621440, -32768, 655), (rock.x.Raw, rock.z.Raw, rock.heightY.Raw));
        Assert.Equal((13107, 13107, 13107), (rock.r.Raw, rock.w.Raw, rock.h.Raw));
        Assert.Equal(Fix.One, rock.f_heightClimb);
    }

    [Fact]
    public void Spawn_points_are_at_least_one_grid_cell_apart()
    {
        Assert.Equal(1, new DynamicConfig_Fix(new DynamicConfig { gridGap = 0 }).gridGap);
        Assert.Equal(3, new DynamicConfig_Fix(new DynamicConfig { gridGap = 3 }).gridGap);
    }

    [Fact]
    public void Grass_tufts_are_found_by_row_and_column()
    {
        var patch = new GrassConfig { row = 2, col = 3 };
        for (int row = 0; row < 2; row++)
        {
            for (int col = 0; col < 3; col++) patch.listGrasses.Add(new GrassOneConfig($"{row}/{col}") { row = row, col = col });
        }
        // This seventh tuft shares its place with 1/1. It must not shift the others, so index 3 =
        // 1 * 3 + 0 is still 1/0.
        patch.listGrasses.Add(new GrassOneConfig("one too many") { row = 1, col = 1 });
        patch.GenerateMapGrasses();
        Assert.Equal("1/2", patch.GetGrassByIndexXZ(1, 2)!.name);
        Assert.Equal("1/0", patch.GetGrassByIndexXZ(3)!.name);
        Assert.Null(patch.GetGrassByIndexXZ(2, 0));
        // Column 3 must not wrap round to 1/0, although 0 * 3 + 3 is a valid index.
        Assert.Null(patch.GetGrassByIndexXZ(0, 3));
    }

    [Fact]
    public void Positions_outside_the_map_belong_to_its_border_cells()
    {
        TerrainParam.Init(0, 0, 6050, 4000, 10, 20, 200);
        // Partial cells at the border are dropped: 6050 / 200 = 30.25 gives 30 cells, and 6050 /
        // 20 = 302.5 gives 302.
        Assert.Equal((30, 20), (TerrainParam.getGridCellNumX(), TerrainParam.getGridCellNumZ()));
        Assert.Equal((302, 200), (TerrainParam.getGridMapNumX(), TerrainParam.getGridMapNumZ()));
        Assert.Equal((60, 40), (TerrainParam.getTerrainGridNumX(), TerrainParam.getTerrainGridNumZ()));
        Assert.Equal((13107, 6554), (TerrainParam.s_gridMapFix.Raw, TerrainParam.s_gridMapFixHalf.Raw));
        Assert.Equal(Fix.Ratio(3997, 100), TerrainParam.s_borderMax_Z);

        TerrainParam.getGridCellIndex(6040, -5, out int x, out int z);
        Assert.Equal((29, 0), (x, z));
        TerrainParam.fixPositionToDynamicGrid(new FixVec3(Fix.Ratio(-5, 100), 0, Fix.Ratio(25, 100)), out x, out z);
        Assert.Equal((0, 2), (x, z));
        // A dynamic cell is 0.1 units wide and the result is its centre: 0.05 × 65536 = 3276.8,
        // rounded to 3277.
        Assert.Equal(new FixVec3(new Fix(3277), 0, new Fix(3277)), TerrainParam.dynamicGridToFixPosition(0, 0));
        Assert.Equal((123, -99), (TerrainParam.ToInt(1.234f), TerrainParam.ToInt(-1)));
    }

    [Fact]
    public void Two_battles_in_one_process_can_have_maps_of_different_sizes()
    {
        Battle small = Battle.Begin();
        TerrainParam.Init(0, 0, 400, 200, 10, 20, 200);
        Battle.Begin();
        TerrainParam.Init(0, 0, 6050, 4000, 10, 20, 200);
        // Returning to the first battle must bring back its own sizes, 200 / 20 = 10 and 200 / 200
        // = 1, not those of the last Init.
        small.Enter();
        Assert.Equal((400, 10, 1), (TerrainParam.s_gridLenX, TerrainParam.s_gridMapNumZ, TerrainParam.s_gridCellNumZ));
    }

    [Fact]
    public void Cells_outside_the_map_are_blocked_and_have_the_default_terrain()
    {
        TerrainParam.Init(0, 0, 400, 200, 10, 20, 200);
        var walk = new GridMap();
        walk.Init();
        Assert.Equal((0, 1, 1), (walk.getMap(19, 9), walk.getMap(20, 0), walk.getMap(0, -1)));

        var ground = new TerrainGrid { map = new byte[8] };
        // (3, 1) is the last of 4 × 2 cells, hence entry 7 of the array.
        ground[3, 1] = 5;
        Assert.Equal((5, 0, 0), (ground.map[7], ground[4, 0], ground[-1, 1]));
    }

    [Fact]
    public void Terrain_ids_of_map_cells_are_merged_without_duplicates()
    {
        List<int> ids = [4, 7];
        new GridCell { listTerrainIDs = [7, 9, 4, 2] }.MergeTerrainIDs(ids);
        new GridCell().MergeTerrainIDs(ids);
        Assert.Equal([4, 7, 9, 2], ids);
    }
}
