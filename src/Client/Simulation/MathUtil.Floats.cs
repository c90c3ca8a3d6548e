#pragma warning disable RS0030 // Only for views and scripts. No logic frame calls these.

using System;

namespace Game;

public static partial class MathUtil
{
    // Slightly less than 180 / pi. Don't correct it: ReceiveJoystickMove truncates angles to whole degrees, so some would change by one
    // degree.
    public const float s_Rad2Deg = 57.295776f;
    public const float s_Deg2Rad = 0.017453292f;

    /// <summary>Returns the direction of the vector (x, y) in integer degrees from 0 to 359, or -1 for a zero vector.</summary>
    public static int Atan2(float y, float x) =>
        y == 0 && x == 0 ? -1 : RoundAngle((int)(Math.Atan2(y, x) * 180 / Math.PI));
}
