using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Iterates over a list backwards, and allows adding and removing entries during the iteration. Visits every entry that existed at the
/// start exactly once, unless it is removed first. Doesn't visit entries that are added during the iteration. Iterations can be nested.
/// The list's owner must call <see cref="Left"/>, <see cref="Joined"/> or <see cref="Emptied"/> after every change.
/// </summary>
public sealed class ListWalk
{
    // For each running iteration, the index that it visits next. The outermost iteration comes first.
    private int[] _next = new int[4];
    private int _depth;

    /// <summary>
    /// Adjusts the running iterations after the entry at <paramref name="index"/> has been removed. They run backwards, and would otherwise
    /// visit an entry twice.
    /// </summary>
    public void Left(int index)
    {
        for (int i = 0; i < _depth; i++)
        {
            if (index <= _next[i]) _next[i]--;
        }
    }

    /// <summary>
    /// Adjusts the running iterations after an entry has been inserted at <paramref name="index"/>. They run backwards, and would otherwise
    /// skip an entry.
    /// </summary>
    public void Joined(int index)
    {
        for (int i = 0; i < _depth; i++)
        {
            if (index <= _next[i]) _next[i]++;
        }
    }

    /// <summary>Ends the running iterations. Call this after clearing the list.</summary>
    public void Emptied() => Array.Fill(_next, -1, 0, _depth);

    public Steps<T> Backward<T>(List<T> list) => new(this, list);

    public readonly ref struct Steps<T>(ListWalk walk, List<T> list)
    {
        public Step<T> GetEnumerator() => new(walk, list);
    }

    public ref struct Step<T>
    {
        private readonly ListWalk _walk;
        private readonly List<T> _list;
        private readonly int _level;

        internal Step(ListWalk walk, List<T> list)
        {
            (_walk, _list, _level) = (walk, list, walk._depth++);
            if (_level == walk._next.Length) Array.Resize(ref walk._next, _level * 2);
            walk._next[_level] = list.Count - 1;
            Current = default!;
        }

        public T Current { get; private set; }

        public bool MoveNext()
        {
            int index = _walk._next[_level];
            if (index < 0) return false;
            Current = _list[index];
            _walk._next[_level] = index - 1;
            return true;
        }

        public readonly void Dispose() => _walk._depth--;
    }
}
