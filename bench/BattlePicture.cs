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
/// <c>dotnet run -c Release --project bench -- battle [seed] [picture to save]</c>
/// </summary>
internal sealed class BattlePicture : IFrameModule
{
    private const int WarmUp = 600, Frames = 900;

    private readonly double[] _seconds = new double[Frames];
    private readonly SteadyWindow _window;
    private readonly string? _picture;
    private int _first = int.MaxValue;
    private long _clock, _bytes, _drawnBytes;
    private int _drawnFrames, _logicFrame;
    private TimeSpan _work;
    private double _scripts;

    private BattlePicture(SteadyWindow window, string? picture) => (_window, _picture) = (window, picture);

    public ModulePhase Phase => ModulePhase.Gui;

    /// <summary>On a virtual display of its own.</summary>
    public static void Run(string[] arguments)
    {
        using var display = new VirtualDisplay();
        using var run = display.Start(Environment.ProcessPath!, "battle-game " + string.Join(' ', arguments), usesAllCores: true);
        run.ErrorDataReceived += (_, _) => { };
        run.BeginErrorReadLine();
        while (run.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith("Battle", StringComparison.Ordinal)) Console.WriteLine(line);
        }
    }

    public static void RunGame(string[] arguments)
    {
        string seed = arguments.Length > 0 ? arguments[0] : "1";
        string? picture = arguments.Length > 1 ? Path.GetFullPath(arguments[1]) : null;
        EngineOptions.DefaultPlatform = Platform.WindowsEditor;
        Environment.CurrentDirectory = Path.GetDirectoryName(Folders.ApplicationData)!;
        GC.KeepAlive(typeof(GameInit));
        var options = new EngineOptions();
        var window = new SteadyWindow(new Window(options.Title, options.WindowSize));
        using var loop = new EngineLoop(window, options);
        Scene.Load("Boot");
        loop.Modules.Add(new BattlePicture(window, picture));
        new SceneObject("Begin").Add<Beginning>().Seed = seed;
        loop.Run();
    }

    public void Run(float delta)
    {
        Time.TargetFrameRate = int.MaxValue;
        if (_first == int.MaxValue)
        {
            if (GameLogic.s_logicFrame == 0) return;
            _first = Time.Frame + WarmUp;
            _window.IsSteady = true;
        }
        int frame = Time.Frame - _first;
        long clock = Stopwatch.GetTimestamp(), bytes = GC.GetAllocatedBytesForCurrentThread();
        if (frame == 0)
        {
            // From here on nothing is collected, so what they use only grows.
            ScriptMemory("stop");
            _scripts = ScriptMemory("count");
            _work = Environment.CpuUsage.TotalTime;
        }
        if (frame is > 0 and <= Frames)
        {
            _seconds[frame - 1] = Stopwatch.GetElapsedTime(_clock, clock).TotalSeconds;
            // Logic frames are measured without pictures.
            if (GameLogic.s_logicFrame == _logicFrame)
            {
                _drawnBytes += bytes - _bytes;
                _drawnFrames++;
            }
        }
        if (frame == Frames) Tell();
        if (frame == Frames + 1) EngineLoop.Current!.Quit();
        _logicFrame = GameLogic.s_logicFrame;
        (_clock, _bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
    }

    private void Tell()
    {
        double work = (Environment.CpuUsage.TotalTime - _work).TotalMilliseconds / Frames;
        Array.Sort(_seconds);
        Console.WriteLine($"Battle: {work:0.0} ms of work a picture, {_drawnBytes / _drawnFrames} bytes of garbage and {(ScriptMemory("count") - _scripts) * 1024 / Frames:0} of the scripts; " +
            $"median {1 / _seconds[Frames / 2]:0} pictures a second, 99 of 100 below {_seconds[Frames * 99 / 100] * 1000:0.0} ms");
        if (_picture != null) _window.Shown.SavePicture(_picture, Time.Frame);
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
    private sealed class SteadyWindow(Window window) : IBackend
    {
        private static readonly Key[] s_ways = [Key.W, Key.D, Key.S, Key.A];
        private double _steady;
        private int _drawn;

        public Window Shown => window;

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
