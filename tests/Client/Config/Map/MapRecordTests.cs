using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

public class MapRecordTests
{
    [Fact]
    public void Map_records_are_converted_to_units()
    {
        var rock = new CollideConfig_Fix(new CollideConfig { centerX = 4000, centerZ = -50, heightY = 1 });
        Assert.Equal((2621440, -32768, 655), (rock.x.Raw, rock.z.Raw, rock.heightY.Raw));
        Assert.Equal((13107, 13107, 13107), (rock.r.Raw, rock.w.Raw, rock.h.Raw));
        Assert.Equal(Fix.One, rock.f_heightClimb);
    }

    [Fact]
    public void Food_spawns_in_every_cell_if_the_gap_is_0()
    {
        Assert.Equal(1, new DynamicConfig_Fix(new DynamicConfig { gridGap = 0 }).gridGap);
        Assert.Equal(3, new DynamicConfig_Fix(new DynamicConfig { gridGap = 3 }).gridGap);
    }

    [Fact]
    public void Tufts_are_found_by_row_and_column()
    {
        var patch = new GrassConfig { row = 2, col = 3 };
        for (int row = 0; row < 2; row++)
        {
            for (int col = 0; col < 3; col++) patch.listGrasses.Add(new GrassOneConfig($"{row}/{col}") { row = row, col = col });
        }
        patch.listGrasses.Add(new GrassOneConfig("one too many") { row = 1, col = 1 });
        patch.GenerateMapGrasses();
        Assert.Equal("1/2", patch.GetGrassByIndexXZ(1, 2)!.name);
        Assert.Equal("1/0", patch.GetGrassByIndexXZ(3)!.name);
        Assert.Null(patch.GetGrassByIndexXZ(2, 0));
        Assert.Null(patch.GetGrassByIndexXZ(0, 3));
    }

    [Fact]
    public void The_grids_cover_the_map_and_positions_outside_belong_to_its_border_cells()
    {
        TerrainParam.Init(0, 0, 6050, 4000, 10, 20, 200);
        Assert.Equal((30, 20), (TerrainParam.getGridCellNumX(), TerrainParam.getGridCellNumZ()));
        Assert.Equal((302, 200), (TerrainParam.getGridMapNumX(), TerrainParam.getGridMapNumZ()));
        Assert.Equal((60, 40), (TerrainParam.getTerrainGridNumX(), TerrainParam.getTerrainGridNumZ()));
        Assert.Equal((13107, 6554), (TerrainParam.s_gridMapFix.Raw, TerrainParam.s_gridMapFixHalf.Raw));
        Assert.Equal(Fix.Ratio(3997, 100), TerrainParam.s_borderMax_Z);

        TerrainParam.getGridCellIndex(6040, -5, out int x, out int z);
        Assert.Equal((29, 0), (x, z));
        TerrainParam.fixPositionToDynamicGrid(new FixVec3(Fix.Ratio(-5, 100), 0, Fix.Ratio(25, 100)), out x, out z);
        Assert.Equal((0, 2), (x, z));
        Assert.Equal(new FixVec3(new Fix(3277), 0, new Fix(3277)), TerrainParam.dynamicGridToFixPosition(0, 0));
        Assert.Equal((123, -99), (TerrainParam.ToInt(1.234f), TerrainParam.ToInt(-1)));
    }

    [Fact]
    public void Battles_running_alternately_keep_their_map_sizes()
    {
        Battle small = Battle.Begin();
        TerrainParam.Init(0, 0, 400, 200, 10, 20, 200);
        Battle.Begin();
        TerrainParam.Init(0, 0, 6050, 4000, 10, 20, 200);
        small.Enter();
        Assert.Equal((400, 10, 1), (TerrainParam.s_gridLenX, TerrainParam.s_gridMapNumZ, TerrainParam.s_gridCellNumZ));
    }

    [Fact]
    public void Cells_outside_the_grids_are_blocked_and_have_the_default_terrain()
    {
        TerrainParam.Init(0, 0, 400, 200, 10, 20, 200);
        var walk = new GridMap();
        walk.Init();
        Assert.Equal((0, 1, 1), (walk.getMap(19, 9), walk.getMap(20, 0), walk.getMap(0, -1)));

        var ground = new TerrainGrid { map = new byte[8] };
        ground[3, 1] = 5;
        Assert.Equal((5, 0, 0), (ground.map[7], ground[4, 0], ground[-1, 1]));
    }

    [Fact]
    public void Ids_of_cells_are_merged_in_order_of_first_occurrence()
    {
        List<int> ids = [4, 7];
        new GridCell { listTerrainIDs = [7, 9, 4, 2] }.MergeTerrainIDs(ids);
        new GridCell().MergeTerrainIDs(ids);
        Assert.Equal([4, 7, 9, 2], ids);
    }
}
