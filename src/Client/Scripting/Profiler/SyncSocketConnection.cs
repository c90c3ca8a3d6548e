using System;
using System.Net;
using System.Net.Sockets;
using System.Threading;

namespace QVEngine.LuaProfiler;

/// <summary>Takes over a socket that a listener accepted, or opens one itself, and receives on a thread of its own.</summary>
public sealed class SyncSocketConnection : SocketConnection
{
    /// <summary>Who connects receives snapshots.</summary>
    private const int LongestSnapshot = 1 << 30;

    private IPAddress address = IPAddress.Loopback;
    private int port;

    /// <summary>Where to connect to.</summary>
    public IPAddress Address { get => address; set => address = value; }
    public int Port { get => port; set => port = value; }

    public void StartAccept(Socket s)
    {
        if (socket != null)
        {
            Log.LogError("repeated accepted when connected is true");
            return;
        }
        socket = s;
        StartRecive();
    }

    public void StartConnect()
    {
        if (socket != null)
        {
            Log.LogError("reconnected when connected is true");
            return;
        }
        Start(Connect);
    }

    public void Connect()
    {
        try
        {
            Socket opened = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            socket = opened;
            _longest = LongestSnapshot;
            opened.Connect(address, port);
            StartRecive();
        }
        catch (Exception e)
        {
            Log.LogError(e.Message);
            Log.LogError(e.StackTrace);
        }
    }

    public void StartRecive()
    {
        if (socket is not { Connected: true } open) return;
        ExpectPacket();
        open.Blocking = true;
        stopFlag = false;
        Start(() => Recive(open));
    }

    // It keeps the socket that it began with: whoever closes the connection takes that away.
    private void Recive(Socket open)
    {
        try
        {
            while (!stopFlag)
            {
                int count = open.Receive(ReceiveBuffer, bufferOffset, bytesRemaining, SocketFlags.None);
                ProcessData(count);
                if (count == 0) break;
            }
        }
        catch (Exception e)
        {
            // After a close it is only how the wait ended.
            if (!stopFlag) Log.LogError(e);
        }
        stopFlag = true;
    }

    private static void Start(ThreadStart run) => new Thread(run) { IsBackground = true, Name = "Lua memory profiler" }.Start();
}
