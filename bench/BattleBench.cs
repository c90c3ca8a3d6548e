using System;
using System.Collections.Generic;
using BenchmarkDotNet.Attributes;
using Game;
using Zorva.ContentTool;
using Zorva.Engine;
using Zorva.Tests;

namespace Zorva.Bench;

/// <summary>
/// A logic frame on the first map without rendering, with all roles moving. Must take less than 33 µs with six roles, at most
/// twelve times as long with sixty, and allocate nothing.
/// </summary>
[MemoryDiagnoser]
public class LogicFrameBench
{
    private Walk _walk = null!;
    private int _frame;

    [Params(6, 60)]
    public int Roles { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _walk = Runners.Fill(Roles);
        for (int i = 0; i < 2000; i++) Frame();
    }

    [Benchmark]
    public void Frame()
    {
        // The roles run in squares, so that they repeatedly meet walls, grass and bridges.
        if (++_frame % 60 == 0) Runners.Turn(_walk, _frame / 60 * 90);
        _walk.Step();
    }
}

/// <summary>
/// A logic frame of seven roles on a map with 600 tufts of grass. In one variant, they only run. In the other, six of them are bots in a
/// star battle with 150 berries and 60 stars. Its logic frames may take at most 30 µs longer.
/// </summary>
[MemoryDiagnoser]
public class ThingsBench
{
    private const string Bare = "grass 0 20 to 40 35\nspawn 4 2\nspawn 8 2\nspawn 12 2\nspawn 16 2\nspawn 4 4 team 1\nspawn 8 4 team 1\nspawn 12 4 team 1";
    private const string Things = "\nitem Berry 2 2 to 38 26 apart 2.5 every 150\nitem Star_1 3 3 to 37 22 apart 3.6 every 150";

    private Walk _walk = null!;
    private int _frame;

    [Params(false, true)]
    public bool HasThings { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        _walk = HasThings ? new Arena(Maps.Bake(40, Bare + Things), GameModeType.Star, 7, AIType.Greedy) : Runners.Fill(7, new Walk(Maps.Bake(40, Bare)));
        _walk.TellsRoutes = false;
        for (int i = 0; i < 2000; i++) Frame();
        if (HasThings) Console.WriteLine($"{_walk.Battle.foods.Count()} berries, {_walk.Battle.stars.Count()} stars");
    }

    [Benchmark]
    public void Frame()
    {
        if (!HasThings && ++_frame % 60 == 0) Runners.Turn(_walk, _frame / 60 * 90);
        // Jump back in time, so that the battle never ends. Items still respawn at regular intervals, because 1,500 frames are a multiple
        // of these.
        if (_walk.Battle.logicFrame > 2000) _walk.Battle.logicFrame -= 1500;
        _walk.Step();
    }
}

/// <summary>
/// A logic frame of six roles outside the grass. With ten large patches of grass (6,000 tufts), it may take at most 1.2 times as long as
/// with a single small one (60 tufts).
/// </summary>
[MinColumn]
public class GrassBench
{
    private Walk _walk = null!;
    private int _frame;

    [Params(1, 10)]
    public int Patches { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        string map = "spawn 4 2\nspawn 8 2\nspawn 12 2\nspawn 4 4\nspawn 8 4\nspawn 12 4";
        for (int i = 0; i < Patches; i++)
        {
            int x = i % 3 * 40, z = 60 + i / 3 * 15;
            map += $"\ngrass {x} {z} to {x + (Patches == 1 ? 4 : 40)} {z + 15}";
        }
        _walk = Runners.Fill(6, new Walk(Maps.Bake(128, map)));
    }

    [Benchmark]
    public void Frame()
    {
        if (++_frame % 60 == 0) Runners.Turn(_walk, _frame / 60 * 90);
        _walk.Step();
    }
}

/// <summary>Selection of targets with four filters among thirty roles. Must take less than 10 µs and allocate nothing.</summary>
[MemoryDiagnoser]
public class SelectionBench
{
    private static readonly List<string> s_self = ["self"];
    private Walk _walk = null!;

    [GlobalSetup]
    public void Setup() => _walk = Runners.Fill(30);

    [Benchmark]
    public int FourFilters()
    {
        Role trigger = _walk.Role;
        Selector.Source(GameLogic.s_roles.All(), true);
        Selector.Exclude(s_self, trigger);
        Selector.MaxRange(trigger.model.Coord, 20);
        Selector.Visiable();
        Selector.NotInGrass(1);
        return Selector.GetSelectedRaw().Count;
    }
}

/// <summary>Creation of a battle on the first map, from the loaded map file to the first logic frame. Must take less than 50 ms.</summary>
[MemoryDiagnoser]
public class BattleStartBench
{
    [Benchmark]
    public void BeginAndEnd()
    {
        using Walk walk = Runners.Fill(6);
        walk.Step();
    }
}

internal static class Maps
{
    public static Func<GameConfig, CollideConfigAsset> Bake(int size, string rows) =>
        tables => MapBaker.Bake(ContentLine.Parse("Bench.map", $"size {size} {size}\n{rows}"), "Bench", 1, tables, [])!.Asset;
}

internal static class Runners
{
    public static Walk Fill(int roles, Walk? walk = null)
    {
        walk ??= new();
        walk.TellsRoutes = false;
        for (int i = 1; i < roles; i++) walk.AddRole(team: i % 2);
        foreach (Role role in walk.Battle.roles.All())
        {
            walk.Battle.collision.GetNearLegalPos(4 + role.id * 7 % 32, 4 + role.id * 13 % 32, 1, out Fix x, out Fix z);
            walk.Place(role, x, z);
        }
        Turn(walk, 0);
        return walk;
    }

    public static void Turn(Walk walk, int degrees)
    {
        foreach (Role role in walk.Battle.roles.All()) walk.Directions[role] = (degrees + role.id * 90) % 360;
    }
}
