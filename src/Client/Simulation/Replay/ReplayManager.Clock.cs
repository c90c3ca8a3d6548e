#pragma warning disable RS0030 // What a screen shows of a playback; no rule asks.

using System;

namespace Game;

// The clock that scripts show beside a playback. A whole recording always takes three minutes of it.
public sealed partial class ReplayManager
{
    private const float Length = 180;

    /// <summary>In seconds, where the clock that runs down begins.</summary>
    public float playTotalTime = Length;

    public float GetCurrentTime(int frame) => (float)frame / Math.Max(GetFrameCount(), 1) * Length;
    public float GetLeftTime(int frame) => playTotalTime - GetCurrentTime(frame);
}
