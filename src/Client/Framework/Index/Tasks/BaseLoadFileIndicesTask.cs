using System;

namespace QVEngine;

/// <summary>Creates the table that maps asset names to files.</summary>
public class BaseLoadFileIndicesTask : CoroutineTask
{
    /// <summary>Raised before <see cref="FinishedEvent"/>, so that the file manager can install the result.</summary>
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
