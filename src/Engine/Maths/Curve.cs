using System;
using System.Collections.Generic;

namespace Zorva.Engine;

public readonly record struct CurveKey(float Time, float Value);

/// <summary>
/// A value over time: linear between keys, constant before the first and after the last one. The simulation uses it, so the result must be
/// bit-identical on every machine. Don't change the order or precision of the operations.
/// </summary>
public sealed class Curve
{
    private readonly CurveKey[] _keys;

    /// <param name="keys">The keys, ordered by time. If there are none, the value is always 0.</param>
    public Curve(params CurveKey[] keys)
    {
        for (int i = 1; i < keys.Length; i++)
        {
            if (!(keys[i].Time > keys[i - 1].Time)) throw new ArgumentException($"Key {i + 1} of the curve must be after the one before it.", nameof(keys));
        }
        _keys = keys;
    }

    public IReadOnlyList<CurveKey> Keys => _keys;

    public float At(float time)
    {
        int next = 0;
        while (next < _keys.Length && _keys[next].Time <= time) next++;
        if (next == 0) return _keys.Length > 0 ? _keys[0].Value : 0;
        CurveKey from = _keys[next - 1];
        if (next == _keys.Length) return from.Value;
        CurveKey to = _keys[next];
        float share = (time - from.Time) / (to.Time - from.Time);
        float rise = (to.Value - from.Value) * share;
        return from.Value + rise;
    }
}
