using System;
using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>A component with per-frame hooks and coroutines. The hooks are only called while it is enabled and active.</summary>
public abstract class Behaviour : Component
{
    /// <summary>Whether <see cref="OnStart"/> has been called. Per-frame hooks aren't called before that.</summary>
    internal bool IsStarted { get; private set; }

    /// <summary>Called once, before the first per-frame hook. Adding the component doesn't call it immediately.</summary>
    protected internal virtual void OnStart() { }

    /// <summary>Called before <see cref="OnUpdate"/>, once for each <see cref="Time.FixedStep"/> that has passed.</summary>
    protected internal virtual void OnFixedUpdate() { }

    /// <summary>Called once per rendered frame.</summary>
    protected internal virtual void OnUpdate() { }

    /// <summary>Called once per rendered frame, after all animations.</summary>
    protected internal virtual void OnLateUpdate() { }

    /// <summary>Called for every event of the immediate-mode GUI, so possibly several times per frame.</summary>
    protected internal virtual void OnGui() { }

    /// <summary>Called when the window is minimized or restored.</summary>
    protected internal virtual void OnPause() { }

    /// <summary>Called when the window gains or loses focus.</summary>
    protected internal virtual void OnFocus() { }

    protected internal virtual void OnQuit() { }

    /// <summary>
    /// Starts a coroutine. Its first step runs within this call; each later one runs when the yielded <see cref="Wait"/> is done. Yielding
    /// null waits for the next rendered frame.
    /// </summary>
    public Routine Run(IEnumerator<Wait?> steps) => World.Current.Routines.Start(this, steps);

    private protected override void OnCreating() => World.Current.Hooks.Add(this);

    private protected override void OnRunning()
    {
        if (!IsStarted) World.Current.Hooks.AddStart(this);
    }

    internal void Start()
    {
        if (IsStarted || !IsRunning) return;
        IsStarted = true;
        Guard(static c => ((Behaviour)c).OnStart());
    }

    internal void Call(Hook hook)
    {
        if (!IsRunning || !IsStarted) return;
        try
        {
            switch (hook)
            {
                case Hook.FixedUpdate: OnFixedUpdate(); break;
                case Hook.Update: OnUpdate(); break;
                case Hook.LateUpdate: OnLateUpdate(); break;
                case Hook.Gui: OnGui(); break;
                case Hook.Pause: OnPause(); break;
                case Hook.Focus: OnFocus(); break;
                case Hook.Quit: OnQuit(); break;
            }
        }
        catch (Exception e)
        {
            EngineLog.Error(e, this);
        }
    }
}
