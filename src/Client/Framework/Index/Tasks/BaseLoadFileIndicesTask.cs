using System;

namespace QVEngine;

/// <summary>Base class for tasks that load file indices and determine which file contains each asset.</summary>
public class BaseLoadFileIndicesTask : CoroutineTask
{
    /// <summary>Raised before <see cref="FinishedEvent"/>. The file manager uses it to store the new indices.</summary>
    public event EngineEventHandler? PreFinishedEvent;
    public event EngineEventHandler? FinishedEvent;

    public ResBundleIndices ResIndices { get; } = new();
    public bool Success { get; set; }
    public string? Error { get; private set; }

    public void SetError(string error)
    {
        Error = error;
        Log.LogError(error);
    }

    public void SetError(Exception e)
    {
        Error = e.Message;
        Log.LogException(e);
    }

    protected override void OnFinished()
    {
        PreFinishedEvent.Raise(this);
        FinishedEvent.Raise(this);
    }
}
