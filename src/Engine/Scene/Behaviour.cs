using System;
using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>A component with hooks that repeat, and with routines. Its hooks run while it is enabled and active.</summary>
public abstract class Behaviour : Component
{
    /// <summary>Set once <see cref="OnStart"/> has run; no repeating hook runs before.</summary>
    internal bool IsStarted { get; private set; }

    /// <summary>Runs once, in a later phase than the call that added the component, before any repeating hook.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnFixedUpdate() { }

    protected internal virtual void OnUpdate() { }

    protected internal virtual void OnLateUpdate() { }

    /// <summary>Runs once for every event of the immediate GUI, so several times in a frame.</summary>
    protected internal virtual void OnGui() { }

    /// <summary>The program was paused or goes on.</summary>
    protected internal virtual void OnPause() { }

    /// <summary>The window got or lost the focus.</summary>
    protected internal virtual void OnFocus() { }

    protected internal virtual void OnQuit() { }

    /// <summary>
    /// Starts a routine. Its first step runs inside this call, every later one when the wait it returned is done;
    /// null waits for the next frame.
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
