#pragma warning disable RS0030 // How fast pictures follow the simulation; no rule asks.

using System;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Tells how long pictures take for the way to which a logic frame leads: until the next one is here, even if that comes as
/// late as the latest of the last ones did. So they move evenly, however unevenly the frames come.
/// </summary>
public sealed class SimulateInterval
{
    public const int s_intervalNums = 20;

    private static readonly double s_usual = 1000.0 / GameConst.logicFramesPerSecond;

    /// <summary>
    /// No line is that uneven. After a halt in which no frames were missed, and when many are caught up with, those before
    /// tell nothing.
    /// </summary>
    private static readonly double s_mostUneven = 3 * s_usual;

    // The last pictures in which frames ran: when, and which was the newest, counted from the first that ran.
    private readonly (double Time, int Frame)[] _pictures = new (double, int)[s_intervalNums];
    private int _count, _frame;

    /// <summary>In milliseconds.</summary>
    public float Interval { get; private set; } = GameLogic.FrameTime;

    private (double Time, int Frame) Last => _pictures[(_count + s_intervalNums - 1) % s_intervalNums];

    public void Simulate()
    {
        _frame++;
        double now = Time.Now * 1000.0;
        if (_count > 0 && Last.Time == now) _count--;
        if (Math.Abs(now - Last.Time - (_frame - Last.Frame) * s_usual) > s_mostUneven) _count = 0;
        _pictures[_count++ % s_intervalNums] = (now, _frame);

        double pace = Pace(), latest = 0;
        for (int i = 0; i < Math.Min(_count, s_intervalNums); i++)
        {
            latest = Math.Max(latest, _pictures[i].Time - now + (_frame - _pictures[i].Frame) * pace);
        }
        Interval = (float)(pace + latest);
    }

    /// <summary>That of every server, except where a replay is shown faster or slower.</summary>
    private double Pace()
    {
        (double Time, int Frame) first = _pictures[_count < s_intervalNums ? 0 : _count % s_intervalNums];
        double time = Last.Time - first.Time;
        int frames = Last.Frame - first.Frame;
        return Math.Abs(time - frames * s_usual) > s_mostUneven ? time / frames : s_usual;
    }
}
