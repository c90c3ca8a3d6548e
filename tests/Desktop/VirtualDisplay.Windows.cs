using System;
using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using Zorva.Engine;

namespace Zorva.Tests;

// The display has no window manager, so these methods move, minimise, restore and close the game's window.
internal sealed partial class VirtualDisplay
{
    /// <summary>The xdotool command that finds the game's window, whatever its title is.</summary>
    public const string Window = "search --sync --onlyvisible --name .";

    private const int NormalState = 1, IconicState = 3, ClientMessage = 33;

    /// <summary>The size of an X event in machine words. Each field that is used here takes one word.</summary>
    private const int EventWords = 24;

    /// <summary>Converts a place in the layout of the game's UI to a pixel of the screen.</summary>
    /// <param name="width">The size of the window, which must be in the upper left corner of the screen.</param>
    public static (int X, int Y) PixelAt(Vector2 place, int width = Width, int height = Height)
    {
        // The layout is as large as possible, and centred.
        float scale = Math.Min(width / EngineOptions.DesignSize.X, height / EngineOptions.DesignSize.Y);
        return ((int)(width / 2 + place.X * scale), (int)(height / 2 - place.Y * scale));
    }

    /// <summary>Clicks a place in the layout of the game's UI. The window must fill the screen.</summary>
    public void Click(Vector2 place)
    {
        (int x, int y) = PixelAt(place);
        Do($"mousemove {x} {y} mousedown 1 sleep 0.1 mouseup 1");
    }

    /// <summary>Makes the window as large as the screen.</summary>
    public void FillScreen() => Do($"{Window} windowmove 0 0 windowsize {Width} {Height}");

    public void Minimise() => SetState(IconicState);

    public void Restore() => SetState(NormalState);

    /// <summary>Closes the game's window as its close button would.</summary>
    public void Close() => WithWindow(static (display, window) =>
    {
        nint[] message = new nint[EventWords];
        (message[0], message[4], message[5], message[6], message[7]) = (ClientMessage, window, Atom(display, "WM_PROTOCOLS"), 32, Atom(display, "WM_DELETE_WINDOW"));
        _ = XSendEvent(display, window, 0, 0, message);
    });

    private void SetState(nint state) => WithWindow((display, window) =>
    {
        nint name = Atom(display, "WM_STATE");
        _ = XChangeProperty(display, window, name, name, 32, 0, [state, 0], 2);
    });

    private void WithWindow(Action<nint, nint> act)
    {
        nint window = nint.Parse(Do(Window), CultureInfo.InvariantCulture), display = XOpenDisplay(_name);
        act(display, window);
        _ = XCloseDisplay(display);
    }

    private static nint Atom(nint display, string name) => XInternAtom(display, name, 0);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static partial int XChangeProperty(nint display, nint window, nint property, nint type, int format, int mode, nint[] data, int count);

    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint mask, nint[] message);
}
