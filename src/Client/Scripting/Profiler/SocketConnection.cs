using System;
using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Net.Sockets;
using System.Threading;

namespace QVEngine.LuaProfiler;

/// <summary>
/// One end of the profiler connection. Each packet is prefixed with its length. A background thread receives packets and puts
/// them into a queue. The main thread reads the queue and sends packets.
/// </summary>
public class SocketConnection
{
    private const int QUEUE_SIZE = 1024;
    private const int BUF_SIZE = 10240;
    private const int LengthSize = 4;

    /// <summary>Milliseconds after which sending is aborted if the peer doesn't read any data. The game freezes while it waits.</summary>
    private const int SendTimeout = 2000;

    /// <summary>
    /// Maximum number of bytes to send at once. The timeout applies to each chunk, so large packets can still be sent over a slow
    /// connection.
    /// </summary>
    private const int Piece = 64 * 1024;

    protected Socket? socket;

    /// <summary>Maximum size of a received packet, in bytes. The default is ample for the short commands that the game receives.</summary>
    protected int _longest = 1 << 20;

    protected int bytesRemaining;
    protected int bufferOffset;
    protected bool isReadingSize;
    protected volatile bool stopFlag;

    private readonly SafeQueue<DataPacket> recvQueue = new(QUEUE_SIZE);
    private byte[] recvBuffer = new byte[BUF_SIZE];

    /// <summary>
    /// Whether a packet was only partly sent. If so, nothing more is sent, because the peer would mistake the next packet for the rest of
    /// the incomplete one.
    /// </summary>
    private bool _isBroken;

    public bool Connected => socket is { Connected: true };

    internal byte[] ReceiveBuffer => recvBuffer;

    /// <summary>Closes the connection. This also ends a pending receive.</summary>
    public void CloseConnection()
    {
        stopFlag = true;
        if (Interlocked.Exchange(ref socket, null) is not { } open) return;
        try
        {
            open.Shutdown(SocketShutdown.Both);
        }
        catch (SocketException)
        {
            // Ignore the exception: it only means that the peer has already disconnected.
        }
        open.Close();
    }

    public bool GetOneMessage([NotNullWhen(true)] out DataPacket? msg) => recvQueue.Pop(out msg);

    public bool Send(DataPacket msg)
    {
        if (_isBroken || socket is not { Connected: true } open) return false;
        try
        {
            open.SendTimeout = SendTimeout;
            byte[] bytes = msg.SendBuffer, length = new byte[LengthSize];
            BinaryPrimitives.WriteInt32BigEndian(length, bytes.Length);
            SendAll(open, length);
            SendAll(open, bytes);
            return true;
        }
        catch (Exception e)
        {
            _isBroken = true;
            Log.LogError(e.Message);
            return false;
        }
    }

    /// <summary>Processes newly received data. Queues the current packet once it is complete.</summary>
    /// <param name="num">Number of new bytes in the buffer.</param>
    public void ProcessData(int num)
    {
        if (num <= 0) return;
        bufferOffset += num;
        bytesRemaining -= num;
        if (bytesRemaining > 0) return;

        if (isReadingSize)
        {
            int length = BinaryPrimitives.ReadInt32BigEndian(recvBuffer);
            if (length < DataPacket.HeadSize || length > _longest)
            {
                Log.LogError($"Lua memory profiler: received an invalid packet length of {length} bytes, closing the connection.");
                CloseConnection();
                return;
            }
            if (recvBuffer.Length < length) recvBuffer = new byte[length];
            Expect(length, size: false);
            return;
        }
        DataPacket packet = new();
        packet.LoadBytes(recvBuffer, bufferOffset);
        recvQueue.Push(packet);
        Expect(LengthSize, size: true);
    }

    protected void ExpectPacket() => Expect(LengthSize, size: true);

    private void Expect(int bytes, bool size) => (bytesRemaining, bufferOffset, isReadingSize) = (bytes, 0, size);

    private static void SendAll(Socket open, byte[] bytes)
    {
        for (int sent = 0; sent < bytes.Length;) sent += open.Send(bytes, sent, Math.Min(Piece, bytes.Length - sent), SocketFlags.None);
    }
}
