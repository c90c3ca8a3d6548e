using System;
using System.Collections.Generic;

namespace Zorva.Engine;

public readonly record struct GradientKey(float Time, Color Color);

/// <summary>A colour over time: interpolated linearly between keys, constant before the first and after the last one.</summary>
public sealed class Gradient
{
    private readonly GradientKey[] _keys;

    /// <param name="keys">The keys, ordered by time. If there are none, the colour is always white.</param>
    public Gradient(params GradientKey[] keys)
    {
        for (int i = 1; i < keys.Length; i++)
        {
            if (!(keys[i].Time >= keys[i - 1].Time)) throw new ArgumentException($"Key {i + 1} of the gradient must not be before the one before it.", nameof(keys));
        }
        _keys = keys;
    }

    public IReadOnlyList<GradientKey> Keys => _keys;

    public Color At(float time)
    {
        int next = 0;
        while (next < _keys.Length && _keys[next].Time <= time) next++;
        if (next == 0) return _keys.Length > 0 ? _keys[0].Color : Color.White;
        GradientKey from = _keys[next - 1];
        if (next == _keys.Length) return from.Color;
        GradientKey to = _keys[next];
        return Color.Lerp(from.Color, to.Color, (time - from.Time) / (to.Time - from.Time));
    }
}
