using System;

namespace QVEngine;

/// <summary>How every task and manager of the framework reports back: the sender is the one that reports.</summary>
public delegate void EngineEventHandler(object? sender);

internal static class EngineEvents
{
    /// <summary>Calls each handler, also after one that failed: the later ones give bundles back.</summary>
    public static void Raise(this EngineEventHandler? handlers, object? sender)
    {
        foreach (EngineEventHandler handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(sender);
            }
            catch (Exception e)
            {
                Log.LogException(e);
            }
        }
    }
}
