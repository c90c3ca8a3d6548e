using System.Collections.Generic;

namespace Game;

/// <summary>
/// Provides reusable objects for operations that can be nested, such as an event whose handler raises another event. Each nesting level
/// has its own object, so that the inner operation doesn't overwrite the data of the outer one.
/// </summary>
internal sealed class Nesting<T> where T : new()
{
    private readonly List<T> _all = [new()];
    private int _depth;

    /// <summary>The object for the current nesting level. There is also one for level 0, when no operation is running.</summary>
    public T Current => _all[_depth];

    public T Begin()
    {
        if (++_depth == _all.Count) _all.Add(new());
        return Current;
    }

    public void End() => _depth--;
}
