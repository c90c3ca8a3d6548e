using System;

namespace QVEngine;

/// <summary>A task that runs on a worker thread. Its owner polls <see cref="IsDone"/>.</summary>
public class AsynTask : Task
{
    private volatile bool _isDone = true;

    /// <summary>False while the task is running. Once this is true again, other threads can safely read the task's results.</summary>
    public bool IsDone => _isDone;

    public override void Run()
    {
        if (!_isDone) return;
        _isDone = false;
        WorkerPool.Queue(AsynRun);
    }

    protected virtual void ThreadFunc() => throw new InvalidOperationException("Not Implement");

    private void AsynRun()
    {
        try
        {
            ThreadFunc();
        }
        catch (Exception e)
        {
            Log.LogException(e);
        }
        finally
        {
            _isDone = true;
        }
    }
}
