using System;
using System.Collections.Generic;
using QVEngine.LuaType;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Loads something over several frames. What fails is recorded and never ends the load; the last two events also
/// follow a cancelled one.
/// </summary>
public class LoadTask : CoroutineTask
{
    public event EngineEventHandler? CanceledEvent;
    public event EngineEventHandler? PreFinishedEvent;
    public event EngineEventHandler? FinishedEvent;
    public event EngineEventHandler? PostFinishedEvent;
    public event EngineEventHandler? ProcessEvent;

    public StringList ErrorList { get; } = [];

    /// <summary>How many requests may run at once.</summary>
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

    /// <summary>Goes on with the load; called every frame until it answers that all is done.</summary>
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
