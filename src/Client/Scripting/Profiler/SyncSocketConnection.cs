using System;
using System.Net;
using System.Net.Sockets;
using System.Threading;

namespace QVEngine.LuaProfiler;

/// <summary>
/// A profiler connection with its own receive thread. Used by both sides: the game accepts the connection, and the profiling tool opens it.
/// </summary>
public sealed class SyncSocketConnection : SocketConnection
{
    /// <summary>Maximum size of the packets that the profiling tool receives, in bytes. Heap snapshots can be large.</summary>
    private const int MaxSnapshotSize = 1 << 30;

    private IPAddress address = IPAddress.Loopback;
    private int port;

    /// <summary>The address of the game to which the profiling tool connects. Only the tool uses it.</summary>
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
            _longest = MaxSnapshotSize;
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

    // Receives data until the connection is closed. Takes the socket as a parameter, because CloseConnection sets the socket field to null.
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
            // If the connection was closed on purpose, don't log the exception that the pending Receive throws.
            if (!stopFlag) Log.LogError(e);
        }
        stopFlag = true;
    }

    private static void Start(ThreadStart run) => new Thread(run) { IsBackground = true, Name = "Lua memory profiler" }.Start();
}
