using System;

namespace Zorva.Engine;

/// <summary>The callbacks of one event of the screen's interface, run in the order in which they were added.</summary>
public sealed class WidgetEvent
{
    private readonly record struct Entry(Action<SceneObject> Callback, bool Once);

    // Replaced as a whole, so that callbacks may add and remove others while the event runs.
    private Entry[] _entries = [];

    /// <summary>The same callback added twice runs twice. One that runs once leaves the list before its call.</summary>
    public void Add(Action<SceneObject> callback, bool once = false) => _entries = [.. _entries, new Entry(callback, once)];

    public void Remove(Action<SceneObject> callback)
    {
        int at = Array.FindIndex(_entries, entry => entry.Callback == callback);
        if (at >= 0) _entries = [.. _entries[..at], .. _entries[(at + 1)..]];
    }

    public void Clear() => _entries = [];

    /// <summary>An error in one callback is logged, and the others still run.</summary>
    public void Raise(SceneObject source)
    {
        Entry[] entries = _entries;
        if (Array.Exists(entries, entry => entry.Once)) _entries = Array.FindAll(entries, entry => !entry.Once);
        foreach (Entry entry in entries)
        {
            try
            {
                entry.Callback(source);
            }
            catch (Exception error)
            {
                EngineLog.Error(error, source);
            }
        }
    }
}
