/*
 * Tests the game's end of the Lua profiler link over a real loopback socket. The constructor
 * connects _tool, which plays the external profiler, and hands the accepted socket to _game, so a
 * test can write raw bytes on one end and watch the other. Arrival takes time, so the tests poll
 * with Patience.Until. The queue test uses SafeQueue alone.
 */
using System;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using QVEngine.LuaProfiler;
using Xunit;

namespace Zorva.Tests;

public sealed class ProfilerLinkTests : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly SyncSocketConnection _game = new();
    /// <summary>
    /// With the timeout, a connection that stays open makes Receive throw instead of blocking the
    /// test run.
    /// </summary>
    private readonly Socket _tool = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { ReceiveTimeout = Patience.Milliseconds };

    public ProfilerLinkTests()
    {
        _listener.Start();
        _tool.Connect(_listener.LocalEndpoint);
        _game.StartAccept(_listener.AcceptSocket());
    }

    public void Dispose()
    {
        _game.CloseConnection();
        _tool.Dispose();
        _listener.Dispose();
    }

    [Fact]
    public void Packets_of_the_memory_profiler_arrive_in_order_no_matter_how_the_bytes_are_split()
    {
        byte[] large = new byte[30_000];
        large[^1] = 9;
        // The big-endian length counts the 4 bytes of the type as well as the body: 117 * 256 + 52
        // = 30004 for the last packet. The 10 bytes sent singly end in the middle of the second
        // length.
        byte[] bytes = [0, 0, 0, 4, 0, 0, 3, 232, 0, 0, 0, 6, 0, 0, 0, 2, 7, 8, 0, 0, 117, 52, 0, 0, 0, 1, .. large];
        foreach (byte one in bytes[..10]) _tool.Send([one]);
        _tool.Send(bytes[10..]);
        foreach ((int type, byte[] body) in new[] { (1000, Array.Empty<byte>()), (2, [7, 8]), (1, large) })
        {
            DataPacket? packet = null;
            Patience.Until(() => _game.GetOneMessage(out packet), static () => Thread.Sleep(1));
            Assert.Equal(type, packet!.MsgType);
            Assert.Equal(body, packet.Body);
        }
    }

    /// <summary>
    /// A length of 3 can't hold the type, 0x00100001 is 1 MiB plus 1, and the last one is negative
    /// as a signed integer.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 3)]
    [InlineData(0, 16, 0, 1)]
    [InlineData(255, 0, 0, 0)]
    public void An_invalid_packet_length_closes_the_profiler_connection(byte a, byte b, byte c, byte d)
    {
        using LogLines log = new();
        _tool.Send([a, b, c, d]);
        Patience.Until(() => !_game.Connected, static () => Thread.Sleep(1));
        Assert.Equal(0, _tool.Receive(new byte[1]));
        Zorva.Engine.EngineLog.Deliver();
        Assert.Contains(log, line => line.Contains("closing the connection"));
    }

    [Fact]
    public void A_profiler_that_reads_nothing_blocks_the_game_only_once()
    {
        DataPacket packet = new();
        packet.Serialize(2, new byte[20_000_000]);
        long start = Environment.TickCount64;
        // Nobody reads the 20 MB, so Send waits, gives up and returns false. The second Send must
        // fail without that wait.
        Assert.False(_game.Send(packet));
        Assert.InRange(Environment.TickCount64 - start, 1500, 20_000);
        packet.Serialize(1, null);
        start = Environment.TickCount64;
        Assert.False(_game.Send(packet));
        Assert.InRange(Environment.TickCount64 - start, 0, 1499);
    }

    [Fact]
    public void The_profiler_queue_holds_one_entry_fewer_than_its_size()
    {
        SafeQueue<int> queue = new(4);
        for (int round = 0; round < 3; round++)
        {
            // Select is lazy, so the pushes happen while Assert.Equal enumerates it. Later rounds
            // show that the capacity stays 3 after the queue was emptied.
            Assert.Equal([true, true, true, false], Enumerable.Range(1, 4).Select(queue.Push));
            Assert.True(queue.Pop(out int first));
            Assert.Equal((1, 2), (first, queue.Count()));
            Assert.True(queue.PopAll(out int[]? rest));
            Assert.Equal([2, 3], rest);
            Assert.False(queue.PopAll(out _));
        }
    }
}
