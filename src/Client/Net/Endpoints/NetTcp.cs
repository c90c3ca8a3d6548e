using System;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Game;

public sealed class NetTcp(int id, string? name, int waitMS, int reConnectTimes) : NetBase(id, name)
{
    private readonly int nConnectWaitMS = waitMS;
    private readonly int nReConnectTimes = reConnectTimes;
    private readonly ManualResetEvent eventConnectDone = new(false);
    private volatile Socket? socket;
    private int nConnecttedTimes;

    public bool IsConnected
    {
        get
        {
            if (socket is not { } current) return false;
            lock (current) return current.Connected;
        }
    }

    public override NetRuntimeStateType ConnectTo(string? _strServerIP, int _nServerPort)
    {
        strServerIP = _strServerIP;
        nServerPort = _nServerPort;
        nConnecttedTimes = 0;
        try
        {
            var server = new IPEndPoint(GetIPByServerAdress(strServerIP!), nServerPort);
            while (nConnecttedTimes < nReConnectTimes)
            {
                Log($"NetTcp.ConnectTo: Connect times: {++nConnecttedTimes}");
                eventConnectDone.Reset();
                var attempt = new Socket(server.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
                socket = attempt;
                Task.Factory.StartNew(() => connect(attempt, server), TaskCreationOptions.LongRunning);
                if (eventConnectDone.WaitOne(nConnectWaitMS) && IsConnected) return NetRuntimeStateType.Success;
                attempt.Dispose();
            }
        }
        catch (Exception e)
        {
            NetRuntimeStateType code = Fail("NetTcp.ConnectTo", e, NetRuntimeStateType.InvalidOperationError);
            Close();
            return code;
        }
        LogFailure($"NetTcp.ConnectTo: [{strName}]: Connect time out!");
        Close();
        return NetRuntimeStateType.TimeOutError;
    }

    public override NetRuntimeStateType ReconnectTo()
    {
        Close();
        return ConnectTo(strServerIP, nServerPort);
    }

    public override void Shutdown()
    {
        if (!IsConnected) return;
        try
        {
            socket?.Shutdown(SocketShutdown.Both);
        }
        catch (Exception e)
        {
            Fail("NetTcp.Shutdown", e, NetRuntimeStateType.SecurityError);
        }
    }

    public override void Close()
    {
        if (socket is { } current)
        {
            try
            {
                current.Close();
            }
            catch (Exception e)
            {
                Fail("NetTcp.Close", e, NetRuntimeStateType.SecurityError);
            }
            Log($"NetTcp: [{strName}]: Disconnect to server: '{strServerIP}:{nServerPort}' !");
        }
        socket = null;
        bLogError = true;
        nConnecttedTimes = 0;
    }

    public override NetRuntimeStateType Send(byte[]? data, int len)
    {
        if (data == null) return NetRuntimeStateType.Success;
        try
        {
            for (int sent = 0; sent < len;) sent += socket!.Send(data, sent, len - sent, SocketFlags.None);
            LogBytes(GameLogType.Net_Send, "NetTcp.Send: send", len);
            return NetRuntimeStateType.Success;
        }
        catch (Exception e)
        {
            return Fail("NetTcp.Send", e, NetRuntimeStateType.SocketError);
        }
    }

    /// <summary>Blocks until some data arrives. Success with 0 bytes means that the server has closed the connection.</summary>
    public override NetRuntimeStateType Receive(byte[] data, ref int nRecvSize, int nOffset, int nDataSize)
    {
        nRecvSize = 0;
        try
        {
            nRecvSize = socket!.Receive(data, nOffset, nDataSize, SocketFlags.None);
            LogBytes(GameLogType.Net_Receive, "NetTcp.Receive: receive", nRecvSize);
            return NetRuntimeStateType.Success;
        }
        catch (Exception e)
        {
            return Fail("NetTcp.Receive", e, NetRuntimeStateType.SecurityError);
        }
    }

    // Runs on its own thread. Socket.ConnectAsync wouldn't need one, but it would make every later read and write on the socket allocate
    // memory.
    private void connect(Socket attempt, EndPoint server)
    {
        string failure = "";
        try
        {
            attempt.Connect(server);
        }
        catch (Exception e)
        {
            failure = e.Message;
        }
        // If this attempt has timed out, its socket was already closed or replaced. Ignore the late result.
        if (attempt != socket) return;
        if (failure.Length == 0)
        {
            Log($"NetTcp: [{strName}]: Connect to server: '{strServerIP}:{nServerPort}' success!");
            eventConnectDone.Set();
        }
        else Log($"NetTcp: [{strName}]: Connect to server: '{strServerIP}:{nServerPort}' failed: {failure}");
    }
}
