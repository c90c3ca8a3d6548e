using System;
using System.Net;
using System.Net.Sockets;
using System.Security;

namespace Game;

/// <summary>A socket connected to one server. Reports failures as result codes and log lines, never as exceptions.</summary>
public abstract class NetBase(int id, string? name)
{
    protected readonly int nID = id;
    protected readonly string? strName = name;
    protected string? strServerIP;
    protected int nServerPort;
    /// <summary>
    /// Whether errors are logged. Set to false before the connection is closed, because closing it causes harmless errors.
    /// </summary>
    protected volatile bool bLogError = true;
    protected bool bIsIPV6;

    public abstract NetRuntimeStateType ConnectTo(string? _strServerIP, int _nServerPort);

    public abstract NetRuntimeStateType ReconnectTo();

    public abstract void Shutdown();

    public abstract void Close();

    /// <summary>Sends the first <paramref name="len"/> bytes. Blocks until the system has accepted them.</summary>
    public abstract NetRuntimeStateType Send(byte[]? data, int len);

    /// <summary>Blocks until data arrives.</summary>
    public abstract NetRuntimeStateType Receive(byte[] data, ref int nRecvSize, int nOffset, int nDataSize);

    public void SetLogError(bool enable) => bLogError = enable;

    public bool IsIPV6() => bIsIPV6;

    /// <inheritdoc cref="ServerNames.Find"/>
    public IPAddress GetIPByServerAdress(string address)
    {
        IPAddress found = ServerNames.Find(address);
        bIsIPV6 = found.AddressFamily == AddressFamily.InterNetworkV6;
        Log($"NetBase.GetIPByServerAdress: {(bIsIPV6 ? "IPv6" : "IPv4")} address: {address}");
        return found;
    }

    /// <summary>Logs an exception and returns the matching result code.</summary>
    /// <param name="operation">The name of the failed operation for the log, for example "NetTcp.Send".</param>
    /// <param name="last">The highest code that the operation may return. Higher codes are replaced with Unknown.</param>
    protected NetRuntimeStateType Fail(string operation, Exception e, NetRuntimeStateType last)
    {
        (NetRuntimeStateType code, string kind) = e switch
        {
            ArgumentNullException => (NetRuntimeStateType.ArgumentNullError, "Argument null"),
            SocketException => (NetRuntimeStateType.SocketError, "Socket"),
            ObjectDisposedException => (NetRuntimeStateType.ObjectDisposedError, "ObjectDisposed"),
            SecurityException => (NetRuntimeStateType.SecurityError, "Security"),
            InvalidOperationException => (NetRuntimeStateType.InvalidOperationError, "InvalidOperation"),
            _ => (NetRuntimeStateType.Unknown, "Unknown"),
        };
        if (code > last) (code, kind) = (NetRuntimeStateType.Unknown, "Unknown");
        if (bLogError) LogFailure($"{operation}: [{strName}]: {kind} error: {(code == NetRuntimeStateType.Unknown ? e : e.Message)}");
        return code;
    }

    protected virtual void LogFailure(string text) => GameUtil.LogLastingError(text, GameUtil.CHANNEL_NET);

    protected void LogBytes(GameLogType type, string text, int len)
    {
        if (GameLog.s_logEnable && GameLog.IsLogEx(type, nID))
            Log($"{text} data len: {len}, ID: {nID}, Name: {strName}, IP: {strServerIP}, Port: {nServerPort}");
    }

    protected static void Log(string text) => GameUtil.LogInfo(text, GameUtil.CHANNEL_NET, true);
}
