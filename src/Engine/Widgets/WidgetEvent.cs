using System;

namespace Zorva.Engine;

/// <summary>A UI event with its callbacks, which are called in the order in which they were added.</summary>
public sealed class WidgetEvent
{
    private readonly record struct Entry(Action<SceneObject> Callback, bool Once);

    // The array is replaced instead of modified, so that callbacks can be added and removed while the event is being raised.
    private Entry[] _entries = [];

    /// <summary>Adds a callback. If added twice, it is called twice.</summary>
    /// <param name="once">Whether to call the callback only once.</param>
    public void Add(Action<SceneObject> callback, bool once = false) => _entries = [.. _entries, new Entry(callback, once)];

    public void Remove(Action<SceneObject> callback)
    {
        int at = Array.FindIndex(_entries, entry => entry.Callback == callback);
        if (at >= 0) _entries = [.. _entries[..at], .. _entries[(at + 1)..]];
    }

    public void Clear() => _entries = [];

    /// <summary>Calls all callbacks. If one throws, the exception is logged and the remaining callbacks are still called.</summary>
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
