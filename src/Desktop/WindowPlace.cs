using System;
using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Controls the window's position on the screen, and full-screen mode.</summary>
internal sealed class WindowPlace(XServer? server)
{
    // The monitor's resolution is only checked every few frames, because querying the display server is slow.
    private const int FramesBetweenLooks = 10;

    // The window's area before it was switched to full-screen mode.
    private Area _own;

    // The area of the monitor that the window covers in full-screen mode.
    private Area _screen;

    private static bool IsFull => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    private static Area Screen => ScreenOf(Raylib.GetCurrentMonitor());

    /// <summary>
    /// Centres the window on the screen. Shrinks it, if necessary, to leave room for its title bar and the desktop's panels.
    /// </summary>
    public static void Centre(Vector2 size)
    {
        Area screen = Screen;
        if (screen.Size.X <= 0) return;
        // Leave room for title bars and panels. The virtual display that ./play creates has neither, and is exactly as large as the window.
        float room = screen.Size == size ? 1 : 0.87f;
        size *= MathF.Min(1, MathF.Min(screen.Size.X / size.X, screen.Size.Y / size.Y) * room);
        Put(new Area(screen.Corner + (screen.Size - size) / 2, size));
    }

    /// <summary>
    /// Toggles full-screen mode. When it ends, the window returns to its previous position, or to the centre of the screen if it no longer
    /// fits there.
    /// </summary>
    public void Toggle()
    {
        if (IsFull) server?.CoverPanels(false);
        else (_own, _screen) = (new Area(Raylib.GetWindowPosition(), new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight())), Screen);
        Raylib.ToggleBorderlessWindowed();
        if (IsFull) server?.CoverPanels(true);
        else if (!CanShow(_own)) Centre(_own.Size);
    }

    /// <summary>In full-screen mode, adapts the window's size when the monitor's resolution changes or the monitor is unplugged.</summary>
    public void Follow()
    {
        // While the screen is switched off, the system may report no monitor.
        if (!IsFull || Time.Frame % FramesBetweenLooks != 0 || Raylib.GetMonitorCount() == 0) return;
        Area screen = Screen;
        if (screen == _screen) return;
        _screen = screen;
        Put(screen);
    }

    private static bool CanShow(Area window)
    {
        Vector2 middle = window.Corner + window.Size / 2;
        for (int i = 0; i < Raylib.GetMonitorCount(); i++)
        {
            Area screen = ScreenOf(i);
            if (Vector2.Clamp(middle, screen.Corner, screen.Corner + screen.Size) == middle) return Vector2.Max(window.Size, screen.Size) == screen.Size;
        }
        return false;
    }

    private static Area ScreenOf(int monitor) => new(Raylib.GetMonitorPosition(monitor), new(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));

    private static void Put(Area place)
    {
        Raylib.SetWindowSize((int)place.Size.X, (int)place.Size.Y);
        Raylib.SetWindowPosition((int)place.Corner.X, (int)place.Corner.Y);
    }

    /// <param name="Corner">The upper left corner.</param>
    private readonly record struct Area(Vector2 Corner, Vector2 Size);
}
