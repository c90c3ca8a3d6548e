using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// A thread-safe object pool. Objects are reused in the order in which they were returned. If none is free, a new one is created.
/// </summary>
/// <param name="make">Creates an object.</param>
/// <param name="empty">Resets a returned object before it can be rented again.</param>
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

    /// <summary>Returns an object to the pool. Does nothing and returns false if the object isn't rented.</summary>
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
