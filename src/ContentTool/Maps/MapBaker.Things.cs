using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

// Handles the lines of a map file that add obstacles, terrain and other fixed objects.
public sealed partial class MapBaker
{
    private const int BridgeHeight = 14;
    private const int MaxTufts = 1999;
    private const int Unit = 100;

    private bool _hasPoison;

    private CollideConfig Obstacle(MapRow row, string defaultTemplate)
    {
        bool round = row.Has("round");
        Thing thing = _scene.Put(row, row.Name ?? defaultTemplate, row.Size("size"));
        if (!round && row.Number("turn", 0) % 90 != 0) throw row.Error("\"turn\" must be a multiple of 90, unless the obstacle is \"round\"");
        CollideConfig obstacle = new() { id = Asset.GetNextCollideID(), heightClimb = thing.Height };
        Asset.listCollideConfigs.Add(obstacle);
        return Record(obstacle, row, thing.Area, round, thing.Name);
    }

    private void Crate(MapRow row)
    {
        CollideConfig crate = Obstacle(row, "Crate");
        crate.ruinTimes = row.Number("hits", 2);
        crate.firmness = row.Number("firmness", 1);
        if (crate.ruinTimes < 1 || crate.firmness < 1) throw row.Error("\"hits\" and \"firmness\" must be above 0");
        crate.nameHurt = After("Hurt");
        crate.nameRuin = After("Ruin");

        string After(string damage) =>
            MapScene.Has((row.Name ?? "Crate") + damage) ? _scene.Put(row, (row.Name ?? "Crate") + damage, row.Size("size"), "active no").Name : "";
    }

    private void Bridge(MapRow row)
    {
        Thing thing = _scene.Put(row, row.Name ?? "Bridge", row.Size("size"));
        AddGround(AreaTerrainType.Bridge, row, thing.Area).heightY = BridgeHeight;
    }

    /// <summary>Adds an area of water. For the simulation, the parts below bridges aren't water.</summary>
    private void Water(MapRow row)
    {
        Area water = row.Corners();
        foreach (Area part in water.Without(Grounds(AreaTerrainType.Bridge).Select(AreaOf))) AddGround(AreaTerrainType.Water, row, part);
        Area seen = new(
            water.X1 == _map.X1 ? _ground.Seen.X1 : water.X1, water.Z1 == _map.Z1 ? _ground.Seen.Z1 : water.Z1,
            water.X2 == _map.X2 ? _ground.Seen.X2 : water.X2, water.Z2 == _map.Z2 ? _ground.Seen.Z2 : water.Z2);
        _waters.Add(seen);
        _taken.Add(seen);
    }

    private CollideConfig AddGround(AreaTerrainType type, MapRow row, Area area)
    {
        CollideConfig ground = new() { id = Asset.GetNextTerrainID(), terrainAreaType = type };
        Asset.listTerrainConfigs.Add(ground);
        return Record(ground, row, area);
    }

    private IEnumerable<CollideConfig> Grounds(AreaTerrainType type) => Asset.listTerrainConfigs.Where(ground => ground.terrainAreaType == type);

    /// <summary>Adds a tuft of grass for each square unit. Roles can hide in a tuft or flatten it.</summary>
    private void Grass(MapRow row)
    {
        Area area = row.Corners();
        if (!area.IsWhole) throw row.Error("its edges must be at whole units");
        GrassConfig grass = new() { id = Asset.GetNextGrassID(), row = area.Depth / Unit, col = area.Width / Unit };
        if (grass.row * grass.col > MaxTufts) throw row.Error($"has more than {MaxTufts} square units: split it");
        for (int r = 0; r < grass.row; r++)
        {
            for (int c = 0; c < grass.col; c++)
            {
                int x = area.X1 + c * Unit + Unit / 2, z = area.Z2 - r * Unit - Unit / 2;
                grass.listGrasses.Add(new(_scene.Put(row, row.Name ?? "Grass", x, z, 0, Vector3.One).Name) { row = r, col = c });
            }
        }
        Asset.listGrassConfigs.Add(Record(grass, row, area));
        _ground.Shade(area);
        _covered.Add(area);
    }

    private void Hole(MapRow row)
    {
        string name = row.Name ?? "Hole";
        HoleMeta kind = _tables.holeMetas.All().Find(hole => hole.name == name) ?? throw row.Error($"unknown hole \"{name}\"{NearestName.Offer(name, _tables.holeMetas.All().Select(hole => hole.name))}");
        (int x, int z) = row.Place();
        int radius = Hundredths(kind.radius);
        Asset.listHoleConfigs.Add(Record(new CollideConfig { id = Asset.GetNextHoleID(), id_obj = kind.id }, row, Area.Around(x, z, radius, radius), round: true));
    }

    private void Victory(MapRow row)
    {
        if (!row.Has("team")) throw row.Error("needs the team that delivers its stars here, such as \"team 0\"");
        int width = row.Length("radius", 2 * Unit) * 2, team = row.Team();
        Thing thing = _scene.Put(row, row.Name ?? "Victory", (width, width), "MeshRenderer", $"  SharedMaterials Art/Material/Environment/Victory{team}.mat");
        Asset.listVictoryConfigs.Add(Record(new VictoryConfig { id = Asset.GetNextVictoryID(), teamID = team }, row, thing.Area, round: true, thing.Name));
    }

    private void Spawn(MapRow row)
    {
        Thing thing = _scene.Put(row, row.Name ?? "Spawn");
        Asset.listRoleGeneraterConfigs.Add(Record(new RoleGeneraterConfig { id = Asset.GetNextRoleGeneraterID(), teamID = row.Team() }, row, thing.Area, round: true, thing.Name));
    }

    /// <summary>Adds an area from which roles can climb. The option "land" gives the position where they arrive.</summary>
    private void Climb(MapRow row)
    {
        Area area = row.Corners();
        (int x, int z) = row.Place("land");
        Thing mark = Arrow(row, "Climb", area, x, z);
        ClimbConfig target = new() { id = Asset.GetNextClimbID(), climbAreaType = ClimbAreaType.Fall };
        Asset.listClimbConfigs.Add(Record(target, row, Area.Around(x, z, 0, 0)));
        Asset.listClimbConfigs.Add(Record(new ClimbConfig { id = Asset.GetNextClimbID(), climbTargetID = target.id }, row, area, nameGO: mark.Name));
    }

    /// <summary>Adds an area from which roles can dive. They move straight ahead until they reach the given x or z coordinate.</summary>
    private void Dive(MapRow row)
    {
        bool alongX = row.Has("x");
        int end = row.Coordinate("x") ?? row.Coordinate("z") ?? throw row.Error("needs the \"x\" or the \"z\" where the dive ends");
        Area area = row.Corners();
        Thing mark = Arrow(row, "Dive", area, alongX ? end : area.X, alongX ? area.Z : end);
        DiveConfig dive = new() { id = Asset.GetNextDiveID(), diveCoordType = alongX ? DiveCoordType.Horizontal : DiveCoordType.Vertical, coordValue = end };
        Asset.listDiveConfigs.Add(Record(dive, row, area, nameGO: mark.Name));
    }

    /// <summary>Adds an arrow at the centre of an area from which roles can jump or dive. It points to where they land.</summary>
    private Thing Arrow(MapRow row, string defaultTemplate, Area from, int x, int z)
    {
        int turn = (int)MathF.Round(MathF.Atan2(x - from.X, z - from.Z) * 180 / MathF.PI);
        return _scene.Put(row, row.Name ?? defaultTemplate, from.X, from.Z, turn, Vector3.One);
    }

    /// <summary>Adds the poison zone. The safe area shrinks towards the centre of the map, so there must be no obstacle there.</summary>
    private void Poison(MapRow row)
    {
        _hasPoison = true;
        NeedFree(row, TerrainParam.s_gridLenXFix / 2, TerrainParam.s_gridLenZFix / 2);
        _scene.Add("PoisonRoot", "Poison", _map.X, _map.Z, 0, Vector3.One, ["active no", .. Ledges.Any() ? PoisonOnLedges() : []]);
    }

    /// <summary>Returns the lines of an object that colours the tops of ledges, because the poison's own layer is lower.</summary>
    private IEnumerable<string> PoisonOnLedges() =>
    [
        "object PoisonLedges",
        "  MeshRenderer",
        "    CastsShadow no",
        "    Mesh",
        .. Ledges.Select(ledge =>
        {
            // Without the steps, which protrude from the sides.
            Area top = AreaOf(ledge).Grown(-3);
            string shape = ledge.gridAreaType == AreaShapeType.Rect ? $"plane {MapScene.Units(top.Width)} {MapScene.Units(top.Depth)}" : $"sector {MapScene.Units(top.Width / 2)} 0 360";
            return $"      {shape} at {MapScene.Units(top.X - _map.X)} {MapScene.Units(ledge.heightClimb + 2)} {MapScene.Units(top.Z - _map.Z)}";
        }),
    ];
}
