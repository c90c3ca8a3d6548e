using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Runs the coroutines of tasks on a component that exists as long as the program runs.</summary>
public sealed class TaskManager : BaseManager
{
    public delegate IEnumerator<Wait?> CoroutineTaskDelegate();

    private readonly Behaviour _behaviour;

    public TaskManager(Behaviour behaviour) =>
        _behaviour = behaviour.Exists() ? behaviour : throw new ArgumentNullException(nameof(behaviour));

    public void CoroutineTask(CoroutineTaskDelegate? steps)
    {
        if (steps != null) _behaviour.Run(steps());
    }
}
