using System;
using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Where the window lies on its screen, which it may fill.</summary>
internal sealed class WindowPlace(XServer? server)
{
    // Each look asks the display server, which takes a part of a frame.
    private const int FramesBetweenLooks = 10;

    // Its own when it doesn't fill the screen, and that of the screen which it fills.
    private Area _own, _screen;

    private static bool IsFull => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    private static Area Screen => ScreenOf(Raylib.GetCurrentMonitor());

    /// <summary>In the middle of the screen, no larger than fits there with its frame and a panel.</summary>
    public static void Centre(Vector2 size)
    {
        Area screen = Screen;
        if (screen.Size.X <= 0) return;
        // The invisible display that ./play makes is of the window's size, and has neither.
        float room = screen.Size == size ? 1 : 0.87f;
        size *= MathF.Min(1, MathF.Min(screen.Size.X / size.X, screen.Size.Y / size.Y) * room);
        Put(new Area(screen.Corner + (screen.Size - size) / 2, size));
    }

    /// <summary>Fills the screen, or goes back to where it was, unless that screen is gone or smaller now.</summary>
    public void Toggle()
    {
        if (IsFull) server?.CoverPanels(false);
        else (_own, _screen) = (new Area(Raylib.GetWindowPosition(), new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight())), Screen);
        Raylib.ToggleBorderlessWindowed();
        if (IsFull) server?.CoverPanels(true);
        else if (!CanShow(_own)) Centre(_own.Size);
    }

    /// <summary>Goes on filling a screen that gets another resolution, or another one when its own is unplugged.</summary>
    public void Follow()
    {
        // A screen that is off may be none.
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

    /// <param name="Corner">Its upper left one.</param>
    private readonly record struct Area(Vector2 Corner, Vector2 Size);
}
