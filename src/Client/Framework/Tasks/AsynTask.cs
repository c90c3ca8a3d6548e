using System;

namespace QVEngine;

/// <summary>A task whose body runs on a worker thread. Its owner looks every frame whether it is done.</summary>
public class AsynTask : Task
{
    private volatile bool m_isDone = true;

    /// <summary>Once true, everything that the body stored can be read.</summary>
    public bool IsDone => m_isDone;

    public override void Run()
    {
        if (!m_isDone) return;
        m_isDone = false;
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
            m_isDone = true;
        }
    }
}
