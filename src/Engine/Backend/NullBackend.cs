using System.Collections.Generic;
using System.Diagnostics;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Runs the game without a window. Its clock is the real one until a test sets it.</summary>
public sealed class NullBackend : IBackend
{
    private double? _clock;

    public double Clock
    {
        get => _clock ?? Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
        set => _clock = value;
    }

    public Vector2 ScreenSize { get; set; } = new(1334, 750);

    public void Collect(List<RawInput> events) { }

    public void Draw(FrameList frame) { }

    public void Dispose() { }
}
