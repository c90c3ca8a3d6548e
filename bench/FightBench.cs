using BenchmarkDotNet.Attributes;
using Game;
using Zorva.Tests;

namespace Zorva.Bench;

/// <summary>
/// A logic frame in which six roles use every skill as soon as they can: less than 66 µs, and no garbage but the boxed
/// places of free throws.
/// </summary>
[MemoryDiagnoser]
public class FightBench
{
    private Brawl _brawl = null!;

    [GlobalSetup]
    public void Setup()
    {
        _brawl = new(seed: 1);
        for (int i = 0; i < 5000; i++) _brawl.Fight();
    }

    [Benchmark]
    public void Frame() => _brawl.Fight();
}
