using System;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Zorva.Tests;

// This display has no window manager, so these methods minimise, restore and close the game's window.
internal sealed partial class VirtualDisplay
{
    private const int NormalState = 1, IconicState = 3, ClientMessage = 33;

    /// <summary>The size of an X event in machine words. Each field that is used here takes one word.</summary>
    private const int EventWords = 24;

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
        nint window = nint.Parse(Do("search --sync --name Zorva"), CultureInfo.InvariantCulture), display = XOpenDisplay(_name);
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
