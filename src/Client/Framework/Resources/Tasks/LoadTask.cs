using System;
using System.Collections.Generic;
using QVEngine.LuaType;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Base class for tasks that load over several frames. Failures are recorded and don't stop the task. If the task is cancelled,
/// <see cref="CanceledEvent"/> is raised instead of <see cref="FinishedEvent"/>.
/// </summary>
public class LoadTask : CoroutineTask
{
    public event EngineEventHandler? CanceledEvent;
    public event EngineEventHandler? PreFinishedEvent;
    public event EngineEventHandler? FinishedEvent;
    public event EngineEventHandler? PostFinishedEvent;
    public event EngineEventHandler? ProcessEvent;

    public StringList ErrorList { get; } = [];

    /// <summary>The maximum number of concurrent requests.</summary>
    public int MaxLoadingSession { get; set => field = Math.Max(value, 1); } = EngineConfig.Max_Asset_Load_Session_Count;

    public void AddtoError(string? name)
    {
        if (string.IsNullOrEmpty(name)) return;
        ErrorList.Add(name);
        Log.LogError(name);
    }

    public void AddtoErrorRange(IEnumerable<string>? names)
    {
        foreach (string name in names ?? []) AddtoError(name);
    }

    /// <summary>Continues loading. Called once per rendered frame until it returns true.</summary>
    protected virtual bool LoadProcess() => true;

    protected virtual void OnCanceledClean() { }

    protected void OnProcess() => ProcessEvent.Raise(this);

    protected override void OnFinished()
    {
        PreFinishedEvent.Raise(this);
        FinishedEvent.Raise(this);
        PostFinishedEvent.Raise(this);
    }

    protected override void OnCanceled()
    {
        PreFinishedEvent.Raise(this);
        CanceledEvent.Raise(this);
        PostFinishedEvent.Raise(this);
        OnCanceledClean();
    }

    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        while (!LoadProcess()) yield return null;
    }
}
