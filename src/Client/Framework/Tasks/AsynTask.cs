using System;

namespace QVEngine;

/// <summary>A task whose body runs on a worker thread. Its owner looks every frame whether it is done.</summary>
public class AsynTask : Task
{
    private volatile bool _isDone = true;

    /// <summary>Once true, everything that the body stored can be read.</summary>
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
