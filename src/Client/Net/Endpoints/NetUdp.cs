using System;
using System.Net;
using System.Net.Sockets;

namespace Game;

/// <summary>Exchanges datagrams with one server. The socket gets its local port when the first datagram is sent.</summary>
public sealed class NetUdp(int id, string? name) : NetBase(id, name)
{
    private volatile Socket? socket;
    // Use SocketAddress instead of IPEndPoint, which would allocate memory for every datagram.
    private SocketAddress? ipEndPoint_Send;
    private SocketAddress? endPoint_Receive;

    public override NetRuntimeStateType ConnectTo(string? _strServerIP, int _nServerPort)
    {
        strServerIP = _strServerIP;
        nServerPort = _nServerPort;
        try
        {
            IPAddress address = GetIPByServerAdress(strServerIP!);
            ipEndPoint_Send = new IPEndPoint(address, nServerPort).Serialize();
            endPoint_Receive = new IPEndPoint(bIsIPV6 ? IPAddress.IPv6Any : IPAddress.Any, nServerPort).Serialize();
            if (open(address.AddressFamily)) return NetRuntimeStateType.Success;
            LogFailure($"NetUdp.ConnectTo: [{strName}]: Socket error !");
            Close();
            return NetRuntimeStateType.SocketError;
        }
        catch (Exception e)
        {
            NetRuntimeStateType code = Fail("NetUdp.ConnectTo", e, NetRuntimeStateType.Success);
            Close();
            return code;
        }
    }

    public override NetRuntimeStateType ReconnectTo()
    {
        Close();
        return ConnectTo(strServerIP, nServerPort);
    }

    /// <summary>Does nothing: UDP has no connection that could be half closed.</summary>
    public override void Shutdown() { }

    /// <summary>Closes the socket, which also wakes the receive thread.</summary>
    public override void Close()
    {
        Socket? current = socket;
        socket = null;
        try
        {
            current?.Close();
        }
        catch (Exception e)
        {
            Fail("NetUdp.Close", e, NetRuntimeStateType.ObjectDisposedError);
        }
        Log($"NetUdp.Close: [{strName}]: Disconnect to server: '{strServerIP}:{nServerPort}' !");
        bLogError = true;
    }

    public override NetRuntimeStateType Send(byte[]? data, int len)
    {
        if (data == null) return NetRuntimeStateType.Success;
        try
        {
            socket!.SendTo(data.AsSpan(0, len), SocketFlags.None, ipEndPoint_Send!);
            LogBytes(GameLogType.Net_Send, "NetUdp.Send: send", len);
            return NetRuntimeStateType.Success;
        }
        catch (Exception) when (socket == null)
        {
            // Don't log this exception, because the socket was closed on purpose.
            return NetRuntimeStateType.ObjectDisposedError;
        }
        catch (Exception e)
        {
            return Fail("NetUdp.Send", e, NetRuntimeStateType.ObjectDisposedError);
        }
    }

    /// <summary>Blocks until a datagram arrives, from any sender. Check <see cref="IsFromServer"/> afterwards.</summary>
    public override NetRuntimeStateType Receive(byte[] data, ref int nRecvSize, int nOffset, int nDataSize)
    {
        nRecvSize = 0;
        try
        {
            nRecvSize = socket!.ReceiveFrom(data, SocketFlags.None, endPoint_Receive!);
            LogBytes(GameLogType.Net_Receive, "NetUdp.Receive: receive", nRecvSize);
            return NetRuntimeStateType.Success;
        }
        catch (Exception) when (socket == null)
        {
            // Don't log this exception, because the socket was closed on purpose.
            return NetRuntimeStateType.ObjectDisposedError;
        }
        catch (Exception e)
        {
            return Fail("NetUdp.Receive", e, NetRuntimeStateType.SecurityError);
        }
    }

    /// <summary>Returns whether the last datagram came from the server's address and port.</summary>
    public bool IsFromServer() => endPoint_Receive!.Equals(ipEndPoint_Send);

    protected override void LogFailure(string text) => Log(text);

    private bool open(AddressFamily family)
    {
        try
        {
            socket = new Socket(family, SocketType.Dgram, ProtocolType.Udp);
        }
        catch (SocketException)
        {
            return false;
        }
        if (!bIsIPV6 && socket.LocalEndPoint is IPEndPoint local) Log($"NetUdp.ConnectTo: Local Address: {local.Address}, Port: {local.Port}");
        return true;
    }
}
