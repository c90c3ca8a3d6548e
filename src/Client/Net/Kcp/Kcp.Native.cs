/*
 * Binds the native functions behind the session methods of Kcp. CreateKcpcb gets a handle from
 * ikcp_create and registers the callbacks, the session methods then pass that handle back through
 * Live, and Release ends its life. The user value given to ikcp_create is the session's id rather
 * than a pointer, and the callbacks get it back to look up their Kcp object.
 */
using System;
using System.Runtime.InteropServices;

namespace QVEngine;

/// <summary>Bindings to libkcp.so, which is built from the original KCP library and our <c>kcp_extras.c</c>.</summary>
public unsafe partial class Kcp
{
    internal const string MissingText =
        "Net: Kcp: Battles over UDP need the KCP library. Install npm and a C compiler (packages npm and gcc), then start ./play again.";

    private const string Library = "kcp";

    /// <summary>
    /// Answers by really loading the library. The handle is discarded without being freed, so the
    /// library stays loaded afterwards.
    /// </summary>
    public static bool IsInstalled => NativeLibrary.TryLoad(Library, typeof(Kcp).Assembly, null, out _);

    [DllImport(Library)] private static extern IntPtr ikcp_create(uint conv, IntPtr user);
    [DllImport(Library)] private static extern void ikcp_release(IntPtr kcp);
    /// <summary>
    /// Takes a raw function pointer to a static method, so no delegate has to be kept alive while
    /// native code holds it.
    /// </summary>
    [DllImport(Library)] private static extern void ikcp_setoutput(IntPtr kcp, delegate* unmanaged[Cdecl]<byte*, int, IntPtr, IntPtr, int> output);
    [DllImport(Library)] private static extern void ikcp_setwritelog(IntPtr kcp, delegate* unmanaged[Cdecl]<byte*, IntPtr, IntPtr, void> writelog);
    [DllImport(Library)] private static extern void ikcp_setlogmask(IntPtr kcp, int mask);
    [DllImport(Library)] private static extern void ikcp_setstream(IntPtr kcp, int stream);
    [DllImport(Library)] private static extern int ikcp_setmtu(IntPtr kcp, int mtu);
    [DllImport(Library)] private static extern int ikcp_wndsize(IntPtr kcp, int sndwnd, int rcvwnd);
    [DllImport(Library)] private static extern int ikcp_nodelay(IntPtr kcp, int nodelay, int interval, int resend, int nc);
    [DllImport(Library)] private static extern void ikcp_update(IntPtr kcp, uint current);
    [DllImport(Library)] private static extern uint ikcp_check(IntPtr kcp, uint current);
    [DllImport(Library)] private static extern int ikcp_send(IntPtr kcp, byte* buffer, int len);
    [DllImport(Library)] private static extern void ikcp_flush(IntPtr kcp);
    /// <summary>
    /// CLong matches C's long, which has 32 bits on Windows but 64 on 64-bit Linux.
    /// </summary>
    [DllImport(Library)] private static extern int ikcp_input(IntPtr kcp, byte* data, CLong size);
    [DllImport(Library)] private static extern int ikcp_peeksize(IntPtr kcp);
    [DllImport(Library)] private static extern int ikcp_recv(IntPtr kcp, byte* buffer, int len);
    [DllImport(Library)] private static extern uint ikcp_get(IntPtr kcp, [MarshalAs(UnmanagedType.LPStr)] string name);
}
