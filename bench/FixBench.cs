using System;
using BenchmarkDotNet.Attributes;
using Game;

/// <summary>Fixed-point arithmetic. <see cref="Multiply"/> may take at most 1.5 times as long as <see cref="MultiplyByHand"/>.</summary>
[MemoryDiagnoser]
public class FixBench
{
    private const int Count = 1000;

    private readonly Fix[] _fixes = new Fix[Count];
    private readonly int[] _raws = new int[Count];
    private readonly FixVec3[] _vectors = new FixVec3[Count];

    [GlobalSetup]
    public void Fill()
    {
        var random = new Random(1);
        for (int i = 0; i < Count; i++)
        {
            _raws[i] = random.Next(1, 100 << 16);
            _fixes[i] = new Fix(_raws[i]);
            _vectors[i] = new FixVec3(random.Next(-60, 60), 0, new Fix(random.Next(-60 << 16, 60 << 16)));
        }
    }

    [Benchmark(Baseline = true, OperationsPerInvoke = Count)]
    public int MultiplyByHand()
    {
        int sum = 0, factor = _raws[0];
        foreach (int raw in _raws) sum += (int)(((long)raw * factor + 0x8000) >> 16);
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public Fix Multiply()
    {
        Fix sum = Fix.Zero, factor = _fixes[0];
        foreach (Fix fix in _fixes) sum += fix * factor;
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public Fix Divide()
    {
        Fix sum = Fix.Zero, dividend = _fixes[0];
        foreach (Fix fix in _fixes) sum += dividend / fix;
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public Fix Sqrt()
    {
        Fix sum = Fix.Zero;
        foreach (Fix fix in _fixes) sum += FixMath.Sqrt(fix);
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public Fix Normalise()
    {
        Fix sum = Fix.Zero;
        foreach (FixVec3 vector in _vectors) sum += vector.Normalize().x;
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public int Heading()
    {
        int sum = 0;
        foreach (FixVec3 vector in _vectors) sum += MathUtil.FAtan2(vector.z, vector.x);
        return sum;
    }
}
