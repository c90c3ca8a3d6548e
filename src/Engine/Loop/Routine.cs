using System;
using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>
/// A coroutine. It ends after its last step, when it is stopped or throws an exception, or when its behaviour is destroyed.
/// </summary>
public sealed class Routine : Wait
{
    private readonly Behaviour _owner;
    private readonly IEnumerator<Wait?> _steps;
    private bool _ended;
    private bool _stepping;

    internal Routine(Behaviour owner, IEnumerator<Wait?> steps)
    {
        _owner = owner;
        _steps = steps;
    }

    public override bool IsDone => _ended || _owner.IsDestroyed;

    internal bool IsEnded => _ended;

    internal bool WaitsForEndOfFrame => ReferenceEquals(_steps.Current, EndOfFrame);

    public void Stop()
    {
        if (_ended) return;
        _ended = true;
        if (!_stepping) Dispose();
    }

    /// <summary>Runs the next step if the current wait is over.</summary>
    internal void Continue()
    {
        if (_owner.IsDestroyed) Stop();
        if (!_ended && _steps.Current is not { IsDone: false }) Step();
    }

    internal void Step()
    {
        bool goesOn = false;
        _stepping = true;
        try
        {
            goesOn = _steps.MoveNext();
        }
        catch (Exception e)
        {
            EngineLog.Error(e, _owner);
        }
        _stepping = false;
        // If the coroutine stopped itself during its step, it still has to be disposed.
        if (_ended) Dispose();
        else if (!goesOn) Stop();
    }

    private void Dispose()
    {
        try
        {
            _steps.Dispose();
        }
        catch (Exception e)
        {
            EngineLog.Error(e, _owner);
        }
    }
}
