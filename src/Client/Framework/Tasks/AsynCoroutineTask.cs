using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>A task that runs on the .NET thread pool. Afterwards, <see cref="OnFinished"/> is called on the main thread.</summary>
public class AsynCoroutineTask : Task
{
    private System.Threading.Tasks.Task? _asynRet;

    public override void Run()
    {
        if (_asynRet != null) return;
        _asynRet = System.Threading.Tasks.Task.Run(asynRun);
        EngineSystem.Instance!.TaskManager.CoroutineTask(CoroutineMethod);
    }

    protected virtual void asynRun() => throw new InvalidOperationException("Not Implement");

    protected virtual void OnFinished() { }

    private IEnumerator<Wait?> CoroutineMethod()
    {
        while (!_asynRet!.IsCompleted) yield return null;
        if (_asynRet.Exception is { } failure) Log.LogException(failure.InnerException ?? failure);
        OnFinished();
    }
}
