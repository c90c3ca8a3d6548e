using System.Collections.Generic;
using BenchmarkDotNet.Attributes;
using Game;

/// <summary>Collision queries with 20 obstacles nearby. Each must take less than 200 ns and allocate nothing.</summary>
[MemoryDiagnoser]
public class GeometryBench
{
    private readonly CollisionManager _collision = new();
    private readonly PosInfo _place = new(new Fix(650000), new Fix(650000), new Fix(26214));
    private readonly List<CollideConfig_Fix> _obstacles = [];
    private readonly List<CollideConfig_Fix> _found = [];
    private readonly LineInfo _shot = new() { sx = 10, sz = 10, ax = 11, az = 12, r = new Fix(26214) };
    private readonly LineInfo _longShot = new() { sx = 1, sz = 1, ax = 19, az = 18, r = new Fix(26214) };
    private readonly GameAngleRect _area = new() { x = 10, z = 10, w = 2, h = 1, dir = 30 };
    private readonly GameSector _sector = new() { x = 10, z = 10, r = 3, dir = 30, angle = 90 };
    private readonly GameRect _box = new() { x = 12, z = 12, w = 1, h = 1 };
    private readonly GameCircle _role = new() { x = 12, z = 11, r = 1 };
    private FixVec3 _hit, _normal;

    [GlobalSetup]
    public void Build()
    {
        var config = new GameConfig();
        TerrainParam.Init(0, 0, 2000, 2000, 10, 20, 200);
        for (int lv = 0; lv < 6; lv++)
        {
            var walk = new GridMap();
            walk.Init();
            config.listGridMap.Add(walk);
        }
        // The obstacles surround the queried position, but none covers it.
        for (int i = 0; i < 20; i++)
        {
            _obstacles.Add(new(new CollideConfig
            {
                gridAreaType = i % 2 == 0 ? AreaShapeType.Rect : AreaShapeType.Sphere,
                centerX = 800 + i % 5 * 100,
                centerZ = i < 10 ? 800 : 1200,
            }));
        }
        for (int i = 0; i < 100; i++) config.listGridCell.Add(new(i / 10, i % 10) { listCollideConfigs = _obstacles });
        config.terrainGrid = new TerrainGrid { map = new byte[400], listTerrainGridInfo = [new() { height = 0 }] };
        GameMain.s_gameConfig = config;
        _collision.Init();
    }

    [Benchmark]
    public byte Walkability() => _collision.GetMap(1)!.getMap(49, 49);

    [Benchmark]
    public GridCellConfig? Cell() => _collision.GetGridCell(_place);

    [Benchmark]
    public int WhatStandsNear()
    {
        _found.Clear();
        _collision.GetAllColsOverRadius(_place, _found, null, null);
        return _found.Count;
    }

    [Benchmark]
    public TerInfo Terrain() => _collision.GetPosTerrain(_place.x, _place.z, aboveCol: true);

    [Benchmark]
    public bool Legality() => _collision.IsPosLegal(_place, aboveCol: true);

    [Benchmark]
    public Fix FreePlace()
    {
        _collision.GetNearLegalPos(_place, out Fix x, out _);
        return x;
    }

    [Benchmark]
    public bool AngleRectCoversRect() => CollisionGeometry.IsAngleRectRectCover(_area, _box);

    [Benchmark]
    public bool SectorCoversRect() => CollisionGeometry.IsSectorRectCover(_sector, _box);

    [Benchmark]
    public bool SectorCoversCircle() => CollisionGeometry.IsSectorCircleCover(_sector, _role);

    [Benchmark]
    public CollisionPoint? ContactWithBox() => _collision.GetRectPoint(_obstacles[0], _place.r, new(6, 0, 7), new(9, 0, 8), out _, needCheck: false);

    [Benchmark]
    public CollisionPoint? ContactWithCircle() => _collision.GetCirclePoint(_obstacles[1], 1, new(6, 0, 7), new(9, 0, 8));

    [Benchmark]
    public bool ContactOfShot() => _collision.CalLineInterSection(_shot, _obstacles, ref _hit, ref _normal);

    [Benchmark]
    public bool ContactOfShotAcrossTheMap() => _collision.CalLineInterSection(_longShot, _obstacles, ref _hit, ref _normal);
}
