using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Walks a list from its last entry to its first while entries leave and join. Those that were there at the start are
/// seen once; one that has left is skipped, even when it has come back meanwhile, and one that joined waits for the next
/// walk. Walks may lie within each other. Whoever owns the list tells of every change.
/// </summary>
public sealed class ListWalk
{
    // For each walk that is under way, the index that it comes to next.
    private int[] _next = new int[4];
    private int _depth;

    /// <summary>The entry at that index is gone.</summary>
    public void Left(int index)
    {
        for (int i = 0; i < _depth; i++)
        {
            if (index <= _next[i]) _next[i]--;
        }
    }

    /// <summary>An entry came in at that index, before others.</summary>
    public void Joined(int index)
    {
        for (int i = 0; i < _depth; i++)
        {
            if (index <= _next[i]) _next[i]++;
        }
    }

    /// <summary>All entries are gone.</summary>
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
