using System.Collections.Generic;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

// Adds views to a test battle. Benchmarks compile the class without this file.
internal partial class Walk
{
    private const string Grass = "Art/Material/Environment/Grass";

    private FrameworkRun? _run;

    partial void OpenScene(string name)
    {
        _run = new FrameworkRun(develops: true);
        // These static fields may still have their values from an earlier test.
        GameLogic.s_interval = GameLogic.FrameTime;
        GfxScriptObjectManager.Destroy();
        RoleUI.s_roleUIPrefabPath = null;
        Resources.Load<SceneObject>(name)!.Copy();
        GrassConfig_Lua grass = Config.sceneConfig.grassConfig;
        (grass.normal, grass.alpha, grass.shake) = (Grass + ".mat", Grass + "Alpha.mat", Grass + "Shake.mat");
    }

    partial void LoadFiles(Dictionary<string, int> names)
    {
        if (_run == null) return;
        foreach (string name in names.Keys) _run.Engine.ResourceManager.AssetCache[name] = Resources.Load<EngineObject>(name)!;
    }

    /// <summary>Renders one frame, the given time after the previous one.</summary>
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
