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

    /// <summary>After a halt in which no frames were missed, and when many are caught up with, those before tell nothing.</summary>
    private static readonly double s_mostUneven = 3 * s_usual;

    // The last pictures in which frames ran: when, and which was the newest, counted from the first that ran.
    private readonly (double Time, int Frame)[] _pictures = new (double, int)[s_intervalNums];
    private int _count, _frame;

    /// <summary>In milliseconds.</summary>
    public float Interval { get; private set; } = GameLogic.FrameTime;

    public void Simulate()
    {
        _frame++;
        double now = Time.Now * 1000.0;
        (double time, int frame) = _pictures[(_count + s_intervalNums - 1) % s_intervalNums];
        if (_count > 0 && now == time) _count--;
        else if (Math.Abs(now - time - (_frame - frame) * s_usual) > s_mostUneven) _count = 0;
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
        if (_count < s_intervalNums) return s_usual;
        (double Time, int Frame) first = _pictures[_count % s_intervalNums], last = _pictures[(_count - 1) % s_intervalNums];
        double pace = (last.Time - first.Time) / (last.Frame - first.Frame);
        return Math.Abs(pace - s_usual) < s_usual / 10 ? s_usual : pace;
    }
}
