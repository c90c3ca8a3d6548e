using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Where the interface lies in the window. It is laid out in design pixels, from the middle of the screen to the right and
/// upwards. All of that layout shows in a window of any shape, as large as it can be; what is left over lies at two sides.
/// </summary>
public static class DesignSpace
{
    /// <summary>Pixels of the window for one of the design.</summary>
    public static float Scale => ScaleOf(Device.ScreenSize);

    /// <summary>What the window shows, in design pixels: never less than <see cref="EngineOptions.DesignSize"/>.</summary>
    public static Vector2 Size => Device.ScreenSize / Scale;

    public static float ScaleOf(Vector2 window) =>
        MathF.Max(MathF.Min(window.X / EngineOptions.DesignSize.X, window.Y / EngineOptions.DesignSize.Y), 1e-3f);

    /// <param name="point">Pixels of the window from its lower left corner, as fingers have them.</param>
    public static Vector2 FromWindow(Vector2 point) => (point - Device.ScreenSize / 2) / Scale;

    public static Vector2 ToWindow(Vector2 point) => point * Scale + Device.ScreenSize / 2;

    /// <summary>Design pixels from the window's upper left corner, in which flat things are painted.</summary>
    public static Vector2 ToPainter(Vector2 point) => Size / 2 + new Vector2(point.X, -point.Y);
}
