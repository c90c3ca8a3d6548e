using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Converts between window pixels and design pixels, the units of the UI layout. Design coordinates start at the centre of the screen, with
/// x to the right and y upwards. The layout is scaled to fit into the window. If the aspect ratios differ, there is extra space on two
/// sides.
/// </summary>
public static class DesignSpace
{
    /// <summary>Window pixels per design pixel.</summary>
    public static float Scale => ScaleOf(Device.ScreenSize);

    /// <summary>The window's size in design pixels, at least <see cref="EngineOptions.DesignSize"/>.</summary>
    public static Vector2 Size => Device.ScreenSize / Scale;

    public static float ScaleOf(Vector2 window) =>
        MathF.Max(MathF.Min(window.X / EngineOptions.DesignSize.X, window.Y / EngineOptions.DesignSize.Y), 1e-3f);

    /// <param name="point">Window pixels from the lower left corner, as used for touches.</param>
    public static Vector2 FromWindow(Vector2 point) => (point - Device.ScreenSize / 2) / Scale;

    public static Vector2 ToWindow(Vector2 point) => point * Scale + Device.ScreenSize / 2;

    /// <summary>
    /// Converts a point from design space, whose origin is the centre of the window, to the coordinates of <see cref="Painter2D"/>: design
    /// pixels from the window's upper left corner, with y downwards.
    /// </summary>
    public static Vector2 ToPainter(Vector2 point) => Size / 2 + new Vector2(point.X, -point.Y);
}
