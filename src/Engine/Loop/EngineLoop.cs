using System;
using System.Collections.Generic;
using System.Threading;

namespace Zorva.Engine;

/// <summary>The main loop. There is only one at a time, and each starts with an empty scene.</summary>
public sealed class EngineLoop : IDisposable
{
    private const double MaxFrameTime = 0.25;

    /// <summary>Seconds between two rendered frames while loading.</summary>
    private const double LoadingPictures = 0.05;

    private static Thread? s_mainThread;

    private readonly List<RawInput> _events = [];
    private readonly double _start;
    private double _lastClock;
    private double _fixedTime;
    private int _loads;
    private bool _quits;

    public EngineLoop(IBackend backend, EngineOptions options)
    {
        Current?.Dispose();
        Backend = backend;
        Options = options;
        Current = this;
        s_mainThread = Thread.CurrentThread;
        World.Current = new();
        Modules = new List<IFrameModule> { new AnimationModule(), new ParticleModule(), Picture, new WidgetPainter(), new GuiPainter() };
        _start = backend.Clock;
    }

    public static EngineLoop? Current { get; private set; }

    public IBackend Backend { get; }

    public EngineOptions Options { get; }

    public IList<IFrameModule> Modules { get; }

    /// <summary>Everything to draw in the current frame.</summary>
    public FrameList Picture { get; } = new();

    /// <summary>Raised when the program ends, after all objects have been destroyed.</summary>
    public event Action? Ended;

    /// <summary>Whether something is loading. Frames then run as fast as possible, and only a few of them are rendered.</summary>
    public bool IsLoading => _loads > 0;

    /// <summary>Whether the window is minimized. Frames still run in the meantime.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>How often a particle effect has started so far.</summary>
    public int StartedEffects => World.Current.StartedEffects;

    /// <summary>Real time since the start of the engine, in seconds.</summary>
    public double RealTime => Backend.Clock - _start;

    /// <summary>Whether the caller is on the main thread. Always true if there is no engine loop.</summary>
    internal static bool IsMainThread => s_mainThread == null || s_mainThread == Thread.CurrentThread;

    /// <summary>Runs frames until the window is closed or <see cref="Quit"/> is called.</summary>
    public void Run()
    {
        // Don't count the time since the constructor as part of the first frame.
        double lastPicture = _lastClock = Backend.Clock;
        while (!_quits)
        {
            double now = Backend.Clock;
            float delta = (float)(now - _lastClock);
            _lastClock = now;
            bool draws = !IsLoading || now - lastPicture >= LoadingPictures;
            Frame(delta, draws);
            if (draws) lastPicture = Backend.Clock;
            else Thread.Sleep(1);
        }
    }

    /// <summary>
    /// Starts loading mode, in which frames run as fast as possible and few of them are rendered. Calls can be nested; each needs a matching
    /// <see cref="EndLoading"/>.
    /// </summary>
    public void BeginLoading() => _loads++;

    public void EndLoading() => _loads--;

    /// <summary>Runs a frame of the given length without rendering it.</summary>
    public void Step(float delta) => Frame(delta, draws: false);

    /// <summary>Lets time pass for all animations and for new particle effects, to catch up on frames that were never run.</summary>
    /// <param name="known">The value of <see cref="StartedEffects"/> in the last frame that was run. Later effects are new.</param>
    public void SkipTime(float seconds, int known)
    {
        RunModules(ModulePhase.Animation, ModulePhase.Animation, seconds);
        ParticleModule.Advance(seconds, known);
    }

    /// <summary>Ends <see cref="Run"/> after the current frame.</summary>
    public void Quit() => _quits = true;

    public void Dispose()
    {
        if (Current != this) return;
        World.Current.Hooks.Run(Hook.Quit);
        World.Current.DestroyAll(butKept: false);
        Ended?.Invoke();
        Resources.CloseBundles();
        Prefs.Close();
        Backend.Dispose();
        Current = null;
        s_mainThread = null;
        World.Current = new();
        Time.Reset();
        Controls.Reset();
        Gui.Reset();
        EngineLog.Reset();
    }

    // Runs all phases of a frame. This is the only place that defines their order.
    private void Frame(float delta, bool draws)
    {
        World world = World.Current;
        delta *= Time.Scale;
        Time.Frame++;
        Time.Delta = delta;
        Time.Exact += delta;
        world.Routines.BeginFrame();
        EngineLog.Deliver();
        TakeInput(world);
        Gui.TakeKeys();
        RunFixedSteps(world, delta);
        world.Hooks.Run(Hook.Update);
        world.Routines.Run();
        RunModules(ModulePhase.Animation, ModulePhase.Particles, delta);
        world.Hooks.Run(Hook.LateUpdate);
        if (draws)
        {
            RunModules(ModulePhase.Cameras, ModulePhase.Gui, delta);
            Backend.Draw(Picture);
        }
        world.Routines.RunEndOfFrame();
    }

    private void TakeInput(World world)
    {
        _events.Clear();
        Backend.Collect(_events);
        Controls.Begin(_events);
        foreach (RawInput e in _events)
        {
            switch (e.Kind)
            {
                case RawInputKind.Paused or RawInputKind.Resumed:
                    IsPaused = e.Kind == RawInputKind.Paused;
                    world.Hooks.Run(Hook.Pause);
                    break;
                case RawInputKind.FocusLost or RawInputKind.FocusGained: world.Hooks.Run(Hook.Focus); break;
                case RawInputKind.Close: Quit(); break;
            }
        }
    }

    private void RunFixedSteps(World world, float delta)
    {
        // Limit the accumulated time, so that most of the missed fixed steps are skipped after a long pause.
        _fixedTime = Math.Min(_fixedTime + delta, MaxFrameTime);
        while (_fixedTime >= Time.FixedStep)
        {
            _fixedTime -= Time.FixedStep;
            world.Hooks.Run(Hook.FixedUpdate);
        }
    }

    private void RunModules(ModulePhase from, ModulePhase to, float delta)
    {
        for (ModulePhase phase = from; phase <= to; phase++)
        {
            for (int i = 0; i < Modules.Count; i++)
            {
                if (Modules[i].Phase != phase) continue;
                try
                {
                    Modules[i].Run(delta);
                }
                catch (Exception e)
                {
                    EngineLog.Error(e);
                }
            }
        }
    }
}
