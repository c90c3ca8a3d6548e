using System;
using System.Collections.Concurrent;
using System.Threading;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Fifteen background threads that take work in the order in which it was queued.</summary>
public static class WorkerPool
{
    private const int Workers = 15;

    private static readonly BlockingCollection<Action> s_queue = [];

    static WorkerPool()
    {
        for (int i = 1; i <= Workers; i++) new Thread(Work) { Name = "Worker " + i, IsBackground = true }.Start();
    }

    public static void Queue(Action work) => s_queue.Add(work);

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
                // Left to itself it would end the process.
                EngineLog.Error(e);
            }
        }
    }
}
