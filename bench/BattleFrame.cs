using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using Game;
using QVEngine;
using Zorva.Desktop;
using Zorva.Engine;

/// <summary>
/// Measures the CPU time and the allocated memory of a rendered frame in a star battle, while the player moves and attacks. Both
/// include the HUD's scripts. Without a graphics card, the CPU time also includes software rendering. Frames per second are only
/// meaningful on an idle machine. Then measures a whole battle without a window.
/// <c>dotnet run -c Release --project bench -- battle [seed] [file for a screenshot]</c>
/// </summary>
internal sealed class BattleFrame : IFrameModule
{
    private static readonly Key[] s_ways = [Key.W, Key.D, Key.S, Key.A];

    private readonly List<double> _seconds = new(20_000);
    private readonly SteadyWindow _window;
    private readonly int _warmUp, _most;
    private readonly Action<string> _end;
    private int _first = int.MaxValue, _logicFrame, _logicFrames;
    private long _clock, _bytes, _drawnBytes, _logicBytes;
    private TimeSpan _work;
    private double _scripts;

    private BattleFrame(SteadyWindow window, int warmUp, int most, Action<string> end) => (_window, _warmUp, _most, _end) = (window, warmUp, most, end);

    public ModulePhase Phase => ModulePhase.Gui;

    public static void Run(string[] arguments) => SteadyWindow.Start("Battle", arguments, "battle-game", "battle-unseen");

    public static void RunGame(string[] arguments)
    {
        string? picture = arguments.Length > 1 ? Path.GetFullPath(arguments[1]) : null;
        var window = new Window("Battle", EngineOptions.DesignSize);
        Run(arguments, window, warmUp: 600, most: 900, costs =>
        {
            Console.WriteLine($"Battle: {costs}");
            if (picture != null) window.SaveScreenshot(picture, Time.Frame);
            else EngineLoop.Current!.Quit();
        });
    }

    /// <summary>Measures a whole battle without a window, after a warm-up of one rendered frame.</summary>
    public static void RunUnseen(string[] arguments) => Run(arguments, new NullBackend(), warmUp: 1, most: int.MaxValue, costs =>
    {
        Console.WriteLine($"Battle without a window, to its end: {costs}");
        EngineLoop.Current!.Quit();
    });

    private static void Run(string[] arguments, IBackend backend, int warmUp, int most, Action<string> end)
    {
        var window = new SteadyWindow(backend) { Player = Play };
        window.Run(new BattleFrame(window, warmUp, most, end), SteadyWindow.StarBattle(arguments.Length > 0 ? arguments[0] : "1"));
    }

    public void Run(float delta)
    {
        Time.TargetFrameRate = int.MaxValue;
        if (_first == int.MaxValue)
        {
            if (GameLogic.s_logicFrame == 0) return;
            _first = Time.Frame + _warmUp;
            _window.IsSteady = true;
        }
        long clock = Stopwatch.GetTimestamp(), bytes = GC.GetAllocatedBytesForCurrentThread();
        if (Time.Frame == _first)
        {
            // Suspends the garbage collectors of .NET and Lua, so that memory use shows how much is allocated.
            GC.TryStartNoGCRegion(100 << 20);
            ScriptMemory("stop");
            _scripts = ScriptMemory("count");
            _work = Environment.CpuUsage.TotalTime;
        }
        else if (Time.Frame > _first && _seconds.Count < _most)
        {
            // A lower logic frame number than before means that the battle has ended.
            if (GameLogic.s_logicFrame >= _logicFrame) Count(Stopwatch.GetElapsedTime(_clock, clock).TotalSeconds, bytes - _bytes);
            if (GameLogic.s_logicFrame < _logicFrame || _seconds.Count == _most) Print();
        }
        _logicFrame = GameLogic.s_logicFrame;
        (_clock, _bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
    }

    private void Count(double seconds, long bytes)
    {
        _seconds.Add(seconds);
        if (GameLogic.s_logicFrame == _logicFrame)
        {
            _drawnBytes += bytes;
            return;
        }
        _logicBytes += bytes;
        _logicFrames++;
    }

    private void Print()
    {
        int count = _seconds.Count;
        double work = (Environment.CpuUsage.TotalTime - _work).TotalMilliseconds / count, scripts = (ScriptMemory("count") - _scripts) * 1024 / count;
        _seconds.Sort();
        _end($"{work:0.0} ms of work per frame; {_drawnBytes / (double)(count - _logicFrames):0.0} bytes of garbage, {scripts:0.0} of the scripts and {_logicBytes / _logicFrames} in each logic frame; " +
            $"median {1 / _seconds[count / 2]:0} frames per second, 99 of 100 frames below {_seconds[count * 99 / 100] * 1000:0.0} ms, all below {_seconds[^1] * 1000:0.0}");
    }

    private static double ScriptMemory(string what) =>
        Convert.ToDouble(((LuaFunction)EngineSystem.Instance!.LuaScriptManager.GetObject("collectgarbage")!).Call(what), CultureInfo.InvariantCulture);

    // The player runs in squares and attacks.
    private static void Play(List<RawInput> events, int frame)
    {
        Press(events, s_ways[frame / 50 % 4], frame % 50, 0, 49);
        Press(events, Key.J, frame % 40, 0, 12);
        Press(events, Key.K, frame % 200, 100, 160);
    }

    private static void Press(List<RawInput> events, Key key, int frame, int from, int to)
    {
        if (frame == from) events.Add(new RawInput(RawInputKind.KeyDown, (int)key));
        if (frame == to) events.Add(new RawInput(RawInputKind.KeyUp, (int)key));
    }
}
