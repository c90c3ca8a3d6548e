#pragma warning disable RS0030 // Only for display. The simulation doesn't use it.

using System;

namespace Game;

// The playback clock that scripts display. On this clock, every recording lasts three minutes, whatever its real length.
public sealed partial class ReplayManager
{
    private const float Length = 180;

    /// <summary>The playback clock counts down from this value, in seconds.</summary>
    public float playTotalTime = Length;

    public float GetCurrentTime(int frame) => (float)frame / Math.Max(GetFrameCount(), 1) * Length;
    public float GetLeftTime(int frame) => playTotalTime - GetCurrentTime(frame);
}
