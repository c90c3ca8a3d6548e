using BenchmarkDotNet.Attributes;
using Game;
using Zorva.Tests;

namespace Zorva.Bench;

/// <summary>
/// The time per bullet in a logic frame with a hundred bullets and six roles. Must be less than 1 µs, without any allocation.
/// </summary>
[MemoryDiagnoser]
public class FlightBench
{
    private const int Bullets = 100, Frames = 30;

    private readonly Game.Range _shot = new();
    private Walk _walk = null!;

    [GlobalSetup]
    public void Setup()
    {
        _walk = Runners.Fill(6);
        ShiftBulletMeta bullet = new()
        {
            bulletId = 1,
            count = Bullets,
            angle = 360,
            frame = 1,
            radius = Fix.Ratio(15, 100),
            splashRadius = 1,
            phases = new() { speed = Fix.Ratio(2, 10), t1 = Frames },
            stopCondType = StopConditionType.Col_Enemy,
        };
        ActionMeta action = new() { type = ActionProjectileType.Range, projectile = new() { bullets = [bullet] } };
        _shot.Init(action, action.projectile, _walk.Role, 0, 1, 1);
    }

    /// <summary>Simulates the bullets from the shot to the last explosion.</summary>
    [Benchmark(OperationsPerInvoke = Bullets * Frames)]
    public int Fly()
    {
        Battle battle = _walk.Battle;
        _shot.DoProjectile(false);
        int frames = 0;
        for (; battle.projectiles.Count() > 0 || battle.bullets.Count() > 0; frames++)
        {
            battle.bullets.BeforeSimulate();
            battle.projectiles.Simulate();
            battle.bullets.Simulate();
        }
        return frames;
    }
}
