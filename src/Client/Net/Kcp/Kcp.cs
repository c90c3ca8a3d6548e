using System;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Game;

namespace QVEngine;

/// <summary>
/// Sends a datagram for KCP and returns the number of bytes accepted. KCP reuses the buffer, so the callback must copy data that it needs
/// later.
/// </summary>
public delegate int Kcp_send(byte[] buffer, int len);

/// <summary>Receives a line of KCP's log, terminated by a zero byte unless it fills the buffer.</summary>
public delegate void Kcp_log(byte[] buffer);

/// <summary>Receives the sequence number and round-trip time of an acknowledgement.</summary>
public delegate void Kcp_cmdAck(uint sn, uint rtt);

/// <summary>
/// A KCP session: reliable, ordered messages on top of datagrams. Not thread-safe: the owner must lock it, and may only send from
/// the main thread.
/// </summary>
public sealed unsafe partial class Kcp
{
    private const int buf_output_len = 1024;
    private const int buf_log_len = 256;

    private static int s_nMaxID;
    private static bool s_isMissingLogged;
    private static readonly ConcurrentDictionary<int, Kcp> s_mapID2Kcp = [];
    private static readonly byte[] s_bufOutput = new byte[buf_output_len];
    private static readonly byte[] s_bufLog = new byte[buf_log_len];

    private IntPtr kcp;
    private int _id;
    private Kcp_send? funcSend;
    private Kcp_log? funcLog;
    private Kcp_cmdAck? funcCmdAck;

    /// <summary>Whether KCP writes a log, which doubles its CPU time.</summary>
    public static bool s_bLogNetProtocol
    {
        get;
        set
        {
            field = value;
            foreach (Kcp live in s_mapID2Kcp.Values)
            {
                lock (live) live.setWriteLog();
            }
        }
    }

    internal static int LiveCount => s_mapID2Kcp.Count;

    /// <summary>The native handle. Throws if there is none, because a native call with a null handle would crash the process.</summary>
    private IntPtr Live => kcp != 0 ? kcp : throw new InvalidOperationException("This KCP instance doesn't exist: it was released, or never created.");

    public IntPtr GetKcpcb() => kcp;
    public Kcp_send? GetFuncSend() => funcSend;
    public Kcp_log? GetFuncLog() => funcLog;
    /// <summary>Returns a callback that is never called, because the published KCP library doesn't report acknowledgements.</summary>
    public Kcp_cmdAck? GetFuncCmdAck() => funcCmdAck;

    /// <summary>Creates the native session. Returns false if the KCP library isn't installed, which is logged once.</summary>
    public bool CreateKcpcb(uint conv, Kcp_send pFuncSend, Kcp_log pFuncLog, Kcp_cmdAck pFuncCmdAck)
    {
        (funcSend, funcLog, funcCmdAck) = (pFuncSend, pFuncLog, pFuncCmdAck);
        _id = ++s_nMaxID;
        try
        {
            kcp = ikcp_create(conv, _id);
        }
        catch (DllNotFoundException)
        {
            if (!s_isMissingLogged) GameUtil.LogError(MissingText, GameUtil.CHANNEL_NET, true);
            s_isMissingLogged = true;
        }
        if (kcp == 0) return false;
        ikcp_setoutput(kcp, &kcp_output);
        setWriteLog();
        s_mapID2Kcp[_id] = this;
        return true;
    }

    public void Release()
    {
        if (kcp == 0) return;
        ikcp_release(kcp);
        kcp = 0;
        s_mapID2Kcp.TryRemove(_id, out _);
    }

    public int SetMtu(int mtu) => ikcp_setmtu(Live, mtu);

    /// <summary>Sets the size of the send and receive windows, in segments.</summary>
    public int SetWndSize(int sndwnd, int rcvwnd) => ikcp_wndsize(Live, sndwnd, rcvwnd);

    public int SetNodelay(int nodelay, int interval, int resend, int nc) => ikcp_nodelay(Live, nodelay, interval, resend, nc);

    public void SetLogMask(int mask) => ikcp_setlogmask(Live, mask);

    public void SetStream(int stream) => ikcp_setstream(Live, stream);

    /// <param name="t">The current time of a monotonic clock, in milliseconds.</param>
    public void Update(uint t) => ikcp_update(Live, t);

    public uint Check(uint current) => ikcp_check(Live, current);

    /// <summary>Queues a message. Returns a negative number if it is rejected.</summary>
    public int Send(byte[] buffer, int len)
    {
        fixed (byte* bytes = buffer) return ikcp_send(Live, bytes, len);
    }

    public void Flush() => ikcp_flush(Live);

    /// <summary>Processes a received datagram.</summary>
    public int Input(byte[] data, long size)
    {
        fixed (byte* bytes = data) return ikcp_input(Live, bytes, new CLong((nint)size));
    }

    /// <summary>Returns the length of the next message, or a negative number if none is complete.</summary>
    public int PeekSize() => ikcp_peeksize(Live);

    public int Receive(byte[] buffer, int len)
    {
        fixed (byte* bytes = buffer) return ikcp_recv(Live, bytes, len);
    }

    private void setWriteLog()
    {
        if (kcp != 0) ikcp_setwritelog(kcp, s_bLogNetProtocol ? &kcp_log : null);
    }

    // Native code calls the following methods. They must catch all exceptions, because an unhandled one would end the process.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int kcp_output(byte* buf, int len, IntPtr kcp, IntPtr user)
    {
        try
        {
            if (len >= buf_output_len)
            {
                GameUtil.LogError("Net: Kcp.kcp_output: Kcp output buf len >= 1024 !", GameUtil.CHANNEL_NET, true);
                return 0;
            }
            if (!s_mapID2Kcp.TryGetValue((int)user, out Kcp? owner)) return 0;
            new ReadOnlySpan<byte>(buf, len).CopyTo(s_bufOutput);
            s_bufOutput[len] = 0;
            return owner.funcSend!(s_bufOutput, len);
        }
        catch (Exception e)
        {
            GameUtil.LogError($"Net: Kcp.kcp_output: {e}", GameUtil.CHANNEL_NET, true);
            return 0;
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void kcp_log(byte* log, IntPtr kcp, IntPtr user)
    {
        try
        {
            if (!s_mapID2Kcp.TryGetValue((int)user, out Kcp? owner)) return;
            ReadOnlySpan<byte> text = MemoryMarshal.CreateReadOnlySpanFromNullTerminated(log);
            // Two sessions may log at the same time, from the main thread and a receive thread.
            lock (s_bufLog)
            {
                Array.Clear(s_bufLog);
                text[..Math.Min(text.Length, buf_log_len)].CopyTo(s_bufLog);
                owner.funcLog!(s_bufLog);
            }
        }
        catch (Exception e)
        {
            GameUtil.LogError($"Net: Kcp.kcp_log: {e}", GameUtil.CHANNEL_NET, true);
        }
    }
}
