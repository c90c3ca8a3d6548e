using System.Numerics;
using BenchmarkDotNet.Attributes;
using Zorva.Engine;

/// <summary>A frame of the engine without a window. Must take less than 0.3 ms and allocate nothing.</summary>
[MemoryDiagnoser]
public class EngineFrame
{
    private EngineLoop _loop = null!;

    private sealed class Mover : Behaviour
    {
        protected override void OnUpdate()
        {
            Transform.LocalPosition += new Vector3(0, 0, Time.Delta);
            Transform.LocalEuler = new(0, Time.Now * 90, 0);
        }
    }

    [GlobalSetup]
    public void Setup()
    {
        _loop = new(new NullBackend(), new EngineOptions());
        SceneObject root = new("root");
        for (int i = 0; i < 300; i++)
        {
            SceneObject mover = new("mover", root);
            mover.Add<Mover>();
            new SceneObject("view", mover);
        }
        for (int i = 0; i < 400; i++) new SceneObject("still", root);
    }

    [GlobalCleanup]
    public void Cleanup() => _loop.Dispose();

    /// <summary>1,000 active objects, of which 300 move and have a child.</summary>
    [Benchmark]
    public void Frame() => _loop.Step(1 / 30f);
}
