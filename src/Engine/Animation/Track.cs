using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>How values change between the previous keyframe and the keyframe that has this easing.</summary>
public enum Ease
{
    /// <summary>Ease in and out.</summary>
    Smooth,
    Steady,
    /// <summary>Ease in: starts slowly and accelerates, like a punch.</summary>
    Hard,
    /// <summary>Ease out: starts fast and slows down.</summary>
    Soft,
    /// <summary>Keeps the previous value until the time of the keyframe.</summary>
    Jump,
}

/// <summary>A keyframe. The time is in seconds.</summary>
public readonly record struct TrackKey(float Time, Vector4 Value, Ease Ease = Ease.Smooth);

/// <summary>An animated value. Before the first keyframe and after the last one, it is constant.</summary>
public sealed class Track
{
    private readonly TrackKey[] _keys;

    /// <param name="keys">At least one keyframe, ordered by time.</param>
    public Track(params TrackKey[] keys)
    {
        if (keys.Length == 0) throw new ArgumentException("A track needs at least one keyframe.", nameof(keys));
        for (int i = 1; i < keys.Length; i++)
        {
            if (!(keys[i].Time >= keys[i - 1].Time)) throw new ArgumentException($"Keyframe {i + 1} is earlier than the one before it.", nameof(keys));
        }
        _keys = keys;
    }

    public float Length => _keys[^1].Time;

    public bool IsConstant => Array.TrueForAll(_keys, key => key.Value == _keys[0].Value);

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
