using System;
using System.Runtime.InteropServices;

namespace Zorva.Desktop;

/// <summary>
/// A direct connection to the X server, the display server on Linux. It reports every mouse click, whereas Raylib misses clicks that end
/// before its next poll, such as quick taps on a touchpad. It is also used to make a full-screen window cover the desktop's panels.
/// </summary>
internal sealed unsafe partial class XServer : IDisposable
{
    private const int AllMasterDevices = 1;
    private const int RawButtonPress = 15;
    private const int GenericEvent = 35;
    private const int LeftButton = 1, RightButton = 3;
    private const int ClientMessage = 33;
    private const nint WindowManagers = 0x180000;
    private const int AcceleratedRenderer = 0x8186;

    private readonly nint _display;

    private XServer(nint display) => _display = display;

    /// <summary>
    /// Connects to the X server. Returns null on systems other than Linux, or if the server doesn't support raw input events.
    /// </summary>
    /// <exception cref="PlatformNotSupportedException">There is no display, or it can't be opened.</exception>
    public static XServer? Open()
    {
        if (!OperatingSystem.IsLinux()) return null;
        try
        {
            nint display = XOpenDisplay(0);
            if (display == 0) throw new PlatformNotSupportedException(WhyClosed());
            var server = new XServer(display);
            int major = 2, minor = 2;
            if (XIQueryVersion(display, ref major, ref minor) == 0)
            {
                byte* mask = stackalloc byte[] { 0, 1 << (RawButtonPress - 8), 0, 0 };
                var events = new EventMask { Device = AllMasterDevices, Length = 4, Mask = mask };
                XISelectEvents(display, XDefaultRootWindow(display), &events, 1);
                return server;
            }
            server.Dispose();
        }
        catch (DllNotFoundException)
        {
        }
        return null;
    }

    private static string WhyClosed() =>
        Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } name ? $"Can't open a window on display \"{name}\". Start the game from a terminal on your desktop."
        : Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 } ? "Can't open a window, because your Wayland desktop doesn't support X11 programs. Install the package xwayland and log in again."
        : "There is no display to open a window on. Start the game with ./play, which creates a virtual one.";

    /// <summary>Returns whether OpenGL uses software rendering, or false if that is unknown.</summary>
    public bool HasSoftwareRenderer()
    {
        try
        {
            int screen = XDefaultScreen(_display), isAccelerated = 1;
            string? extensions = Marshal.PtrToStringUTF8(glXQueryExtensionsString(_display, screen));
            if (extensions?.Contains("GLX_MESA_query_renderer", StringComparison.Ordinal) != true) return false;
            var query = (delegate* unmanaged<nint, int, int, int, int*, int>)glXGetProcAddressARB("glXQueryRendererIntegerMESA");
            return query(_display, screen, 0, AcceleratedRenderer, &isAccelerated) != 0 && isAccelerated == 0;
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            return false;
        }
    }

    /// <summary>
    /// Counts the mouse clicks since the last call, including those in other windows, and adds them to the given numbers.
    /// </summary>
    public void CountPresses(ref int left, ref int right)
    {
        while (XPending(_display) > 0)
        {
            Event received;
            XNextEvent(_display, &received);
            if (received.Type != GenericEvent || XGetEventData(_display, &received) == 0) continue;
            if (received.Kind == RawButtonPress && received.Data->Detail == LeftButton) left++;
            if (received.Kind == RawButtonPress && received.Data->Detail == RightButton) right++;
            XFreeEventData(_display, &received);
        }
    }

    /// <summary>
    /// Tells the desktop whether the focused window is in full-screen mode, and may therefore cover panels. Without this, some desktops
    /// would move the window to make room for their panels.
    /// </summary>
    public void CoverPanels(bool covers)
    {
        XGetInputFocus(_display, out nint window, out _);
        // The fields of an XClientMessageEvent that changes a state of the window. The last five are: 1 to set the state or 0 to clear it,
        // the state's name, 0 because there is no second state, 1 for "sent by an application", and an unused 0.
        nint[] message = [ClientMessage, 0, 0, 0, window, XInternAtom(_display, "_NET_WM_STATE", 0), 32, covers ? 1 : 0, XInternAtom(_display, "_NET_WM_STATE_FULLSCREEN", 0), 0, 1, 0];
        _ = XSendEvent(_display, XDefaultRootWindow(_display), 0, WindowManagers, message);
        // Wait until the X server has received the message. Otherwise, it could arrive after Raylib has moved the window, because Raylib
        // uses its own connection.
        _ = XSync(_display, 0);
    }

    public void Dispose() => XCloseDisplay(_display);

    [StructLayout(LayoutKind.Sequential)]
    private struct EventMask
    {
        public int Device;
        public int Length;
        public byte* Mask;
    }

    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct Event
    {
        public int Type;
        public nuint Serial;
        public int Sent;
        public nint Display;
        public int Extension;
        public int Kind;
        public uint Cookie;
        public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct RawEvent
    {
        public int Type;
        public nuint Serial;
        public int Sent;
        public nint Display;
        public int Extension;
        public int Kind;
        public nuint Time;
        public int Device;
        public int Source;
        public int Detail;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetInputFocus(nint display, out nint window, out int fallback);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint mask, nint[] message);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, int discard);

    [LibraryImport("libX11.so.6")]
    private static partial int XPending(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XNextEvent(nint display, Event* received);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetEventData(nint display, Event* cookie);

    [LibraryImport("libX11.so.6")]
    private static partial void XFreeEventData(nint display, Event* cookie);

    [LibraryImport("libX11.so.6")]
    private static partial int XDefaultScreen(nint display);

    [LibraryImport("libGL.so.1")]
    private static partial nint glXQueryExtensionsString(nint display, int screen);

    [LibraryImport("libGL.so.1", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint glXGetProcAddressARB(string name);

    [LibraryImport("libXi.so.6")]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport("libXi.so.6")]
    private static partial int XISelectEvents(nint display, nint window, EventMask* masks, int count);
}
