using System;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Desktop;
using Zorva.Engine;
using Zorva.Tests;

/// <summary>
/// CPU time per rendered frame of the first scene, including software rendering if there is no graphics card. Measured first
/// with a static scene, then with moving roles and camera.
/// </summary>
internal sealed class ArenaFrame : IFrameModule
{
    private const int WarmUp = 60, Frames = 200;

    private readonly SceneObject[] _runners = [.. new[] { "Blade", "Mage", "Archer", "Slime", "MainCamera" }.Select(name => Scene.Find(name)!)];
    private TimeSpan _from;

    public ModulePhase Phase => ModulePhase.Gui;

    /// <summary>Runs the benchmark on a virtual display.</summary>
    public static void Run()
    {
        using var display = new VirtualDisplay();
        using var run = display.Start(Environment.ProcessPath!, "arena-game");
        while (run.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith("Arena", StringComparison.Ordinal)) Console.WriteLine(line);
        }
    }

    public static void RunGame()
    {
        var options = new EngineOptions();
        using var loop = new EngineLoop(new Window(options.Title, options.WindowSize), options);
        GC.KeepAlive(typeof(GameInit));
        Scene.Load("Boot");
        loop.Modules.Add(new ArenaFrame());
        loop.Run();
    }

    public void Run(float delta)
    {
        Time.TargetFrameRate = int.MaxValue;
        int frame = Time.Frame - WarmUp;
        if (frame is 0 or Frames + WarmUp) _from = Environment.CpuUsage.TotalTime;
        if (frame == Frames) Print("still");
        if (frame == 2 * Frames + WarmUp)
        {
            Print("moving");
            EngineLoop.Current!.Quit();
        }
        if (frame < Frames) return;
        // Moves the roles and the camera back and forth. At 30 rendered frames per second, this is the speed of a running role.
        Vector3 step = new(frame / 50 % 2 == 0 ? 0.12f : -0.12f, 0, 0);
        foreach (SceneObject runner in _runners) runner.Transform.Position += step;
    }

    private void Print(string what) => Console.WriteLine($"Arena, {what}: {(Environment.CpuUsage.TotalTime - _from).TotalMilliseconds / Frames:0.0} ms per rendered frame");
}
