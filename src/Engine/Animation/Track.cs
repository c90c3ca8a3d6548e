using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>How a value goes from the key before to its own.</summary>
public enum Ease
{
    /// <summary>Slowly away and slowly there.</summary>
    Smooth,
    Steady,
    /// <summary>Ever faster, as a blow.</summary>
    Hard,
    /// <summary>Fast away and slowly there, as after a blow.</summary>
    Soft,
    /// <summary>Stays as it was, and is there at once.</summary>
    Jump,
}

/// <summary>What a value is at a time, in seconds.</summary>
public readonly record struct TrackKey(float Time, Vector4 Value, Ease Ease = Ease.Smooth);

/// <summary>A value over time, level before its first key and after its last.</summary>
public sealed class Track
{
    private readonly TrackKey[] _keys;

    /// <summary>Takes at least one key, in the order of their times.</summary>
    public Track(params TrackKey[] keys)
    {
        if (keys.Length == 0) throw new ArgumentException("A track needs a key.", nameof(keys));
        for (int i = 1; i < keys.Length; i++)
        {
            if (!(keys[i].Time >= keys[i - 1].Time)) throw new ArgumentException($"Key {i + 1} comes before the one that it follows.", nameof(keys));
        }
        _keys = keys;
    }

    public float Length => _keys[^1].Time;

    public Vector4 At(float time)
    {
        int next = 0;
        while (next < _keys.Length && _keys[next].Time <= time) next++;
        if (next == 0) return _keys[0].Value;
        ref readonly TrackKey from = ref _keys[next - 1];
        if (next == _keys.Length) return from.Value;
        ref readonly TrackKey to = ref _keys[next];
        float share = (time - from.Time) / (to.Time - from.Time);
        return from.Value + (to.Value - from.Value) * to.Ease.Apply(share);
    }
}

internal static class Eases
{
    public static float Apply(this Ease ease, float share) => ease switch
    {
        Ease.Smooth => share * share * (3 - 2 * share),
        Ease.Hard => share * share,
        Ease.Soft => share * (2 - share),
        Ease.Jump => 0,
        _ => share,
    };
}
