#pragma warning disable RS0030 // For views and scripts; no logic frame calls these.

using System;

namespace Game;

public static partial class MathUtil
{
    // Not quite 180 / pi: joysticks turn their angles into degrees with this very number.
    public const float s_Rad2Deg = 57.295776f;
    public const float s_Deg2Rad = 0.017453292f;

    /// <summary>Whole degrees from 0 to 359 of the direction (x, y), or -1 when there is none.</summary>
    public static int Atan2(float y, float x) =>
        y == 0 && x == 0 ? -1 : RoundAngle((int)(Math.Atan2(y, x) * 180 / Math.PI));
}
