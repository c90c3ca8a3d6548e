#pragma warning disable RS0030 // How fast pictures follow the simulation; no rule asks.

using Zorva.Engine;

namespace Game;

/// <summary>Measures the time between logic frames, over the last twenty.</summary>
public sealed class SimulateInterval
{
    public const int s_intervalNums = 20;

    // Those that aren't there yet count as 0.
    private readonly float[] _intervals = new float[s_intervalNums];
    private int _intervalIndex;
    private double _lastTimestamp;

    /// <summary>In milliseconds.</summary>
    public float Interval { get; private set; } = GameLogic.FrameTime;

    public void Simulate()
    {
        double now = Time.Now;
        if (_lastTimestamp > 0)
        {
            _intervals[_intervalIndex] = (float)((now - _lastTimestamp) * 1000);
            _intervalIndex = (_intervalIndex + 1) % s_intervalNums;
            float sum = 0;
            foreach (float interval in _intervals) sum += interval;
            Interval = sum / s_intervalNums;
        }
        _lastTimestamp = now;
    }
}
