using System;

namespace QVEngine;

/// <summary>A callback for an event of one of the framework's tasks or managers.</summary>
public delegate void EngineEventHandler(object? sender);

internal static class EngineEvents
{
    /// <summary>Calls all handlers, even if one throws. Otherwise, a handler that releases bundles might be skipped.</summary>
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
