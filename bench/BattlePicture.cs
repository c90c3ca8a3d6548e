using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Numerics;
using Game;
using QVEngine;
using Zorva.Desktop;
using Zorva.Engine;
using Zorva.Tests;

/// <summary>
/// What a picture of a star battle costs, the panel's scripts included, while the player runs about and strikes: work of the
/// processor, which also draws where there is no graphics card, and garbage. Pictures a second count only on a quiet machine.
/// Then the same for a whole battle that nobody sees, which takes seconds.
/// <c>dotnet run -c Release --project bench -- battle [seed] [picture to save]</c>
/// </summary>
internal sealed class BattlePicture : IFrameModule
{
    private readonly List<double> _seconds = new(20_000);
    private readonly SteadyWindow _window;
    private readonly int _warmUp, _most;
    private readonly Action<string> _end;
    private int _first = int.MaxValue, _logicFrame, _logicFrames;
    private long _clock, _bytes, _drawnBytes, _logicBytes;
    private TimeSpan _work;
    private double _scripts;

    private BattlePicture(SteadyWindow window, int warmUp, int most, Action<string> end) => (_window, _warmUp, _most, _end) = (window, warmUp, most, end);

    public ModulePhase Phase => ModulePhase.Gui;

    /// <summary>On a virtual display of its own.</summary>
    public static void Run(string[] arguments)
    {
        using var display = new VirtualDisplay();
        foreach (string game in new[] { "battle-game ", "battle-unseen " })
        {
            using var run = display.Start(Environment.ProcessPath!, game + string.Join(' ', arguments), usesAllCores: true);
            run.ErrorDataReceived += (_, _) => { };
            run.BeginErrorReadLine();
            while (run.StandardOutput.ReadLine() is { } line)
            {
                if (line.StartsWith("Battle", StringComparison.Ordinal)) Console.WriteLine(line);
            }
        }
    }

    public static void RunGame(string[] arguments)
    {
        string? picture = arguments.Length > 1 ? Path.GetFullPath(arguments[1]) : null;
        var window = new Window("Battle", EngineOptions.DesignSize);
        Run(arguments, window, warmUp: 600, most: 900, costs =>
        {
            Console.WriteLine($"Battle: {costs}");
            if (picture != null) window.SavePicture(picture, Time.Frame);
            else EngineLoop.Current!.Quit();
        });
    }

    /// <summary>The whole battle, but for the picture that begins it.</summary>
    public static void RunUnseen(string[] arguments) => Run(arguments, new NullBackend(), warmUp: 1, most: int.MaxValue, costs =>
    {
        Console.WriteLine($"Battle without a window, to its end: {costs}");
        EngineLoop.Current!.Quit();
    });

    private static void Run(string[] arguments, IBackend backend, int warmUp, int most, Action<string> end)
    {
        EngineOptions.DefaultPlatform = Platform.WindowsEditor;
        Environment.CurrentDirectory = Path.GetDirectoryName(Folders.ApplicationData)!;
        GC.KeepAlive(typeof(GameInit));
        var window = new SteadyWindow(backend);
        using var loop = new EngineLoop(window, new EngineOptions());
        Scene.Load("Boot");
        loop.Modules.Add(new BattlePicture(window, warmUp, most, end));
        new SceneObject("Begin").Add<Beginning>().Seed = arguments.Length > 0 ? arguments[0] : "1";
        loop.Run();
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
            // From here on nothing is collected, so what they use only grows.
            GC.TryStartNoGCRegion(100 << 20);
            ScriptMemory("stop");
            _scripts = ScriptMemory("count");
            _work = Environment.CpuUsage.TotalTime;
        }
        else if (Time.Frame > _first && _seconds.Count < _most)
        {
            // The battle is over, or all is measured.
            if (GameLogic.s_logicFrame >= _logicFrame) Count(Stopwatch.GetElapsedTime(_clock, clock).TotalSeconds, bytes - _bytes);
            if (GameLogic.s_logicFrame < _logicFrame || _seconds.Count == _most) Tell();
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

    private void Tell()
    {
        int count = _seconds.Count;
        double work = (Environment.CpuUsage.TotalTime - _work).TotalMilliseconds / count, scripts = (ScriptMemory("count") - _scripts) * 1024 / count;
        _seconds.Sort();
        _end($"{work:0.0} ms of work a picture; {_drawnBytes / (double)(count - _logicFrames):0.0} bytes of garbage, {scripts:0.0} of the scripts and {_logicBytes / _logicFrames} in each logic frame; " +
            $"median {1 / _seconds[count / 2]:0} pictures a second, 99 of 100 below {_seconds[count * 99 / 100] * 1000:0.0} ms, all below {_seconds[^1] * 1000:0.0}");
    }

    private static double ScriptMemory(string what) =>
        Convert.ToDouble(((LuaFunction)EngineSystem.Instance!.LuaScriptManager.GetObject("collectgarbage")!).Call(what), CultureInfo.InvariantCulture);

    private sealed class Beginning : Behaviour
    {
        public string Seed = "";

        protected override void OnUpdate()
        {
            if (!Scene.Find("UIRoot/MainMenu").Exists()) return;
            EngineSystem.Instance!.LuaScriptManager.DoString($"os.time = function() return {Seed} end require('UI.MainMenu').close() require('Play').start('stars')");
            Owner.Destroy();
        }
    }

    /// <summary>A window whose pictures are 1/60 s apart for the game, however long they take, and whose player never rests.</summary>
    private sealed class SteadyWindow(IBackend window) : IBackend
    {
        private static readonly Key[] s_ways = [Key.W, Key.D, Key.S, Key.A];
        private double _steady;
        private int _drawn;

        public bool IsSteady { get; set; }

        public double Clock => IsSteady ? _steady : _steady = window.Clock;

        public Vector2 ScreenSize => window.ScreenSize;

        public GraphicsInfo Graphics => window.Graphics;

        public void Collect(List<RawInput> events)
        {
            window.Collect(events);
            if (!IsSteady) return;
            Press(events, s_ways[_drawn / 50 % 4], _drawn % 50, 0, 49);
            Press(events, Key.J, _drawn % 40, 0, 12);
            Press(events, Key.K, _drawn % 200, 100, 160);
        }

        public void Draw(FrameList frame)
        {
            window.Draw(frame);
            if (!IsSteady) return;
            _steady += 1 / 60.0;
            _drawn++;
        }

        public void Render(FrameList scene) => window.Render(scene);

        public void Copy(Texture picture, RenderTexture? target, Material? material, int pass) => window.Copy(picture, target, material, pass);

        public void Fill(RenderTexture picture, Color colour) => window.Fill(picture, colour);

        public ISound? Play(AudioClip clip, bool loops) => window.Play(clip, loops);

        public void Dispose() => window.Dispose();

        private static void Press(List<RawInput> events, Key key, int frame, int from, int to)
        {
            if (frame == from) events.Add(new RawInput(RawInputKind.KeyDown, (int)key));
            if (frame == to) events.Add(new RawInput(RawInputKind.KeyUp, (int)key));
        }
    }
}
