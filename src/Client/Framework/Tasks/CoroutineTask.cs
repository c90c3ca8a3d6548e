using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>A task that runs on the main thread as a coroutine. It can be paused and cancelled.</summary>
public class CoroutineTask : Task
{
    public enum Status { Ready, Running, Paused, Finished }

    private Status _status;
    private IEnumerator<Wait?>? _method;

    public bool Ready => _status == Status.Ready;
    public bool Running => _status == Status.Running;
    public bool Paused => _status == Status.Paused;
    public bool Finished => _status == Status.Finished;
    public bool NeedCanceled { get; private set; }

    public override void Run()
    {
        if (!Ready) return;
        _status = Status.Running;
        _method = CoroutineMethod();
        EngineSystem.Instance!.TaskManager.CoroutineTask(StateController);
    }

    public void Pause()
    {
        if (Running) _status = Status.Paused;
    }

    public void Continue()
    {
        if (Paused) _status = Status.Running;
    }

    /// <summary>Requests cancellation. The task is cancelled before its next step.</summary>
    public void RequiredCancel() => NeedCanceled = true;

    /// <summary>Makes the task ready to run again. Does nothing while it is running or paused.</summary>
    public void ResetStatus()
    {
        if (Running || Paused) return;
        NeedCanceled = false;
        _status = Status.Ready;
    }

    /// <summary>Performs the task's work as a coroutine. Must be overridden. If it returns null, the task finishes immediately.</summary>
    protected virtual IEnumerator<Wait?>? CoroutineMethod() => throw new InvalidOperationException("Not Implement");

    protected virtual void OnFinished() { }

    protected virtual void OnCanceled() { }

    private IEnumerator<Wait?> StateController()
    {
        yield return null;
        // Keep the coroutine in a local variable, so that the right one is disposed at the end. OnFinished may run the task again, which
        // stores another coroutine in _method.
        using IEnumerator<Wait?>? steps = _method;
        while (Running || Paused)
        {
            if (NeedCanceled)
            {
                _status = Status.Finished;
                OnCanceled();
                yield break;
            }
            if (Paused) yield return null;
            else if (steps != null && steps.MoveNext()) yield return steps.Current;
            else _status = Status.Finished;
        }
        OnFinished();
    }
}
