using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Runs coroutine tasks on a component of the boot scene.</summary>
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
