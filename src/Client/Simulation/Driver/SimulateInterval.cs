#pragma warning disable RS0030 // Floats and the clock only decide how fast views follow the simulation.

using System;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Computes how long views take to move to the newest logic state. If logic frames come late, this time gets longer, so that views are
/// still moving when the next frame comes. That keeps movement smooth.
/// </summary>
public sealed class SimulateInterval
{
    public const int s_intervalNums = 20;

    private static readonly double s_usual = 1000.0 / GameConst.logicFramesPerSecond;

    /// <summary>
    /// If a logic frame is early or late by more than this many milliseconds, the earlier samples are discarded. Such a deviation doesn't
    /// come from network jitter, but from a pause or from catching up.
    /// </summary>
    private static readonly double s_maxJitter = 3 * s_usual;

    // The most recent times at which a logic frame ran, in milliseconds. Frame is the total number of logic frames run up to that time.
    private readonly (double Time, int Frame)[] _samples = new (double, int)[s_intervalNums];
    private int _count, _frame;

    /// <summary>How long views take to interpolate to the newest logic state, in milliseconds.</summary>
    public float Interval { get; private set; } = GameLogic.FrameTime;

    private (double Time, int Frame) Last => _samples[(_count + s_intervalNums - 1) % s_intervalNums];

    public void Simulate()
    {
        _frame++;
        double now = Time.Now * 1000.0;
        if (_count > 0 && Last.Time == now) _count--;
        if (Math.Abs(now - Last.Time - (_frame - Last.Frame) * s_usual) > s_maxJitter) _count = 0;
        _samples[_count++ % s_intervalNums] = (now, _frame);

        double pace = Pace(), latest = 0;
        for (int i = 0; i < Math.Min(_count, s_intervalNums); i++)
        {
            latest = Math.Max(latest, _samples[i].Time - now + (_frame - _samples[i].Frame) * pace);
        }
        Interval = (float)(pace + latest);
    }

    /// <summary>
    /// Returns the time between two logic frames in milliseconds. This is normally the standard interval. If the samples deviate too much
    /// from it, for example because a replay plays faster or slower, their average is returned instead.
    /// </summary>
    private double Pace()
    {
        (double Time, int Frame) first = _samples[_count < s_intervalNums ? 0 : _count % s_intervalNums];
        double time = Last.Time - first.Time;
        int frames = Last.Frame - first.Frame;
        return Math.Abs(time - frames * s_usual) > s_maxJitter ? time / frames : s_usual;
    }
}
