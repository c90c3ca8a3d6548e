using System;
using System.Collections.Concurrent;
using System.Threading;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Runs work items on up to 15 background threads. Items are started in the order in which they were queued.</summary>
public static class WorkerPool
{
    private const int Workers = 15;

    private static readonly BlockingCollection<Action> s_queue = [];
    private static readonly Lock s_lock = new();
    private static int s_workers;
    private static int s_open;   // number of queued or running work items

    public static void Queue(Action work)
    {
        lock (s_lock)
        {
            // UnsafeStart, because a worker shouldn't keep the execution context of its first caller.
            if (++s_open > s_workers && s_workers < Workers) new Thread(Work) { Name = "Worker " + ++s_workers, IsBackground = true }.UnsafeStart();
        }
        s_queue.Add(work);
    }

    private static void Work()
    {
        foreach (Action work in s_queue.GetConsumingEnumerable())
        {
            try
            {
                work();
            }
            catch (Exception e)
            {
                // Catch all exceptions, because an unhandled one would end the whole program.
                EngineLog.Error(e);
            }
            lock (s_lock) s_open--;
        }
    }
}
