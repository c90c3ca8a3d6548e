using System;
using System.Collections.Generic;
using BenchmarkDotNet.Attributes;
using Game;
using Zorva.ContentTool;
using Zorva.Engine;
using Zorva.Tests;

namespace Zorva.Bench;

/// <summary>
/// A logic frame of the first map without pictures, with all roles steered. With six of them it must take less than 33 µs,
/// with sixty at most twelve times as long, and leave no garbage.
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
        // They run in squares, so they keep meeting the same walls, grass and bridges.
        if (++_frame % 60 == 0) Runners.Turn(_walk, _frame / 60 * 90);
        _walk.Step();
    }
}

/// <summary>
/// Six bots on a map of their own, with 600 tufts of grass. With 150 berries, 60 stars and the rules of a star battle a frame
/// may take 30 µs longer than on the bare map, where they only run.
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
        // Its clock stands still, so that it doesn't end; what is taken comes back all the same.
        if (_walk.Battle.logicFrame > 2000) _walk.Battle.logicFrame -= 1500;
        _walk.Step();
    }
}

/// <summary>Six roles run while nobody touches the grass: 6,000 tufts may cost 1.2 times as much as 60.</summary>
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

/// <summary>Thirty roles through four filters: less than 10 µs, no garbage.</summary>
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

/// <summary>A battle on the first map, from its tables and its loaded file to the first frame: less than 50 ms.</summary>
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
