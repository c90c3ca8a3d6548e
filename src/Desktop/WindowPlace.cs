using System;
using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Where the window lies on its screen, which it may fill.</summary>
internal sealed class WindowPlace
{
    // Each look asks the display server, which takes a part of a frame.
    private const int FramesBetweenLooks = 10;

    // Its own when it doesn't fill the screen, and that of the screen which it fills.
    private Vector2 _size, _screen;

    private static bool IsFull => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    private static Vector2 Screen => new(Raylib.GetMonitorWidth(Raylib.GetCurrentMonitor()), Raylib.GetMonitorHeight(Raylib.GetCurrentMonitor()));

    /// <summary>A window that is larger than its screen hides a part of the game. A smaller one leaves room for its frame.</summary>
    public static void Fit(Vector2 size)
    {
        const float Frame = 0.92f;
        Vector2 screen = Screen;
        if (screen.X >= size.X && screen.Y >= size.Y || screen.X <= 0) return;
        size *= MathF.Min(screen.X / size.X, screen.Y / size.Y) * Frame;
        Put((screen - size) / 2, size);
    }

    /// <summary>Fills the screen, or goes back to where it was.</summary>
    public void Toggle()
    {
        if (!IsFull) (_size, _screen) = (new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), Screen);
        Raylib.ToggleBorderlessWindowed();
        if (!IsFull) Fit(_size);
    }

    /// <summary>Goes on filling a screen that gets another resolution.</summary>
    public void Follow()
    {
        // A screen that is off may be none.
        if (!IsFull || Time.Frame % FramesBetweenLooks != 0 || Raylib.GetMonitorCount() == 0) return;
        Vector2 screen = Screen;
        if (screen == _screen) return;
        _screen = screen;
        Put(Vector2.Zero, screen);
    }

    /// <param name="corner">Its upper left one, from that of the screen.</param>
    private static void Put(Vector2 corner, Vector2 size)
    {
        corner += Raylib.GetMonitorPosition(Raylib.GetCurrentMonitor());
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }
}
