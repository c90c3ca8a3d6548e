using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Lends objects to any thread and takes each back once. What came back first goes out first; when nothing is free a
/// new one is made.
/// </summary>
/// <param name="make">Makes a new object.</param>
/// <param name="empty">Lets go what an object holds, before anyone else can get it.</param>
public sealed class LendingPool<T>(Func<T> make, Action<T>? empty = null) where T : class
{
    private readonly Queue<T> _free = new();
    private readonly HashSet<T> _lent = [];

    public int FreeCount
    {
        get { lock (_free) return _free.Count; }
    }

    public void Fill(int count)
    {
        lock (_free)
        {
            for (int i = 0; i < count; i++) _free.Enqueue(make());
        }
    }

    public T Take()
    {
        lock (_free)
        {
            if (!_free.TryDequeue(out T? item)) item = make();
            _lent.Add(item);
            return item;
        }
    }

    /// <summary>False, and nothing happens, for an object that isn't lent.</summary>
    public bool GiveBack(T item)
    {
        lock (_free)
        {
            if (!_lent.Remove(item)) return false;
        }
        empty?.Invoke(item);
        lock (_free) _free.Enqueue(item);
        return true;
    }

    public void Clear()
    {
        lock (_free)
        {
            _free.Clear();
            _lent.Clear();
        }
    }
}
