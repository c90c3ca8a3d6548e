using System;
using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Net.Sockets;
using System.Threading;

namespace QVEngine.LuaProfiler;

/// <summary>
/// One end of the profiler link. Each packet has its length before it. A thread of its own receives; the main thread
/// sends, and takes what came.
/// </summary>
public class SocketConnection
{
    private const int QUEUE_SIZE = 1024;
    private const int BUF_SIZE = 10240;
    private const int LengthSize = 4;

    /// <summary>A peer that takes nothing for so many milliseconds would halt the game.</summary>
    private const int SendTimeout = 2000;

    /// <summary>The time counts anew for each piece, so that much may go over a slow line.</summary>
    private const int Piece = 64 * 1024;

    protected Socket? socket;

    /// <summary>The longest packet that may come. What a tool tells the game is short.</summary>
    protected int _longest = 1 << 20;

    protected int bytesRemaining;
    protected int bufferOffset;
    protected bool isReadingSize;
    protected volatile bool stopFlag;

    private readonly SafeQueue<DataPacket> recvQueue = new(QUEUE_SIZE);
    private byte[] recvBuffer = new byte[BUF_SIZE];

    /// <summary>A packet went out in part: whatever follows would be taken for its rest.</summary>
    private bool _isBroken;

    public bool Connected => socket is { Connected: true };

    internal byte[] ReceiveBuffer => recvBuffer;

    /// <summary>Ends a pending receive too.</summary>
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
            // The peer was faster.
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

    /// <summary>Goes on with the packet that is being received.</summary>
    /// <param name="num">How many bytes came.</param>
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
                Log.LogError($"The peer of the profiler link announced a packet of {length} bytes: the connection ends.");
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
