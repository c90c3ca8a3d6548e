using System.Collections.Generic;
using BenchmarkDotNet.Attributes;
using Game;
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
        _walk = Arena.Fill(Roles);
        for (int i = 0; i < 2000; i++) Frame();
    }

    [Benchmark]
    public void Frame()
    {
        // They run in squares, so they keep meeting the same walls, grass and bridges.
        if (++_frame % 60 == 0) Arena.Turn(_walk, _frame / 60 * 90);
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
    public void Setup() => _walk = Arena.Fill(30);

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
        using Walk walk = Arena.Fill(6);
        walk.Step();
    }
}

internal static class Arena
{
    public static Walk Fill(int roles)
    {
        Walk walk = new() { TellsRoutes = false };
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
