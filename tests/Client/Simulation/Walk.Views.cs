using System.Collections.Generic;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

// The views of a test battle. Benchmarks use this class without them.
internal partial class Walk
{
    private const string Grass = "Art/Material/Environment/Grass";

    private FrameworkRun? _run;

    partial void OpenScene(string name)
    {
        _run = new FrameworkRun(develops: true);
        // An earlier test may have left the value that it measured.
        GameLogic.s_interval = GameLogic.FrameTime;
        Resources.Load<SceneObject>(name)!.Copy();
        GrassConfig_Lua grass = Config.sceneConfig.grassConfig;
        (grass.normal, grass.alpha, grass.shake) = (Grass + ".mat", Grass + "Alpha.mat", Grass + "Shake.mat");
    }

    partial void LoadFiles(Dictionary<string, int> names)
    {
        if (_run == null) return;
        foreach (string name in names.Keys) _run.Engine.ResourceManager.AssetCache[name] = Resources.Load<EngineObject>(name)!;
    }

    /// <summary>Renders the given time between two logic frames.</summary>
    public void Render(float seconds)
    {
        Battle.Enter();
        Battle.grass.Render(seconds);
        Battle.holes.Render(seconds);
        _run!.Loop.Step(seconds);
    }

    partial void Close()
    {
        // The test runner shows this output for tests that fail.
        TestContext.Current.TestOutputHelper?.WriteLine(Routes);
        _run?.Dispose();
    }
}
