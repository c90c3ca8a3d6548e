using System.Collections.Generic;

namespace Game;

/// <summary>
/// Objects for what happens inside each other, as when somebody hears of an event and causes the next. Each gets one of its
/// own, and they serve again and again.
/// </summary>
internal sealed class Nesting<T> where T : new()
{
    private readonly List<T> _all = [new()];
    private int _depth;

    /// <summary>Of the innermost; the first serves whoever only asks.</summary>
    public T Current => _all[_depth];

    public T Begin()
    {
        if (++_depth == _all.Count) _all.Add(new());
        return Current;
    }

    public void End() => _depth--;
}
