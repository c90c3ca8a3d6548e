using System.Collections.Generic;

namespace Game;

/// <summary>
/// Reusable objects for nested operations, such as an event whose handler raises the next event. Each nesting level has its own
/// object.
/// </summary>
internal sealed class Nesting<T> where T : new()
{
    private readonly List<T> _all = [new()];
    private int _depth;

    /// <summary>The object of the innermost operation, or the first object outside of any.</summary>
    public T Current => _all[_depth];

    public T Begin()
    {
        if (++_depth == _all.Count) _all.Add(new());
        return Current;
    }

    public void End() => _depth--;
}
