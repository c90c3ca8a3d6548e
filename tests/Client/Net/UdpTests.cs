/*
 * Runs the client's UDP transport against a KCP peer in the same process, over loopback. Apart
 * from the IPv6 test, which drives a bare NetUdp socket, the tests call Connect before they
 * exchange packets, because the server can't answer until a first datagram has shown it the
 * client's address. Until then moves both sides on by turns: _server.Step handles what has reached
 * the server, and _run drives the client. What arrives is read from _server.Messages on one side
 * and from _run.Packets and _run.Results on the other.
 */
using System;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Threading;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class UdpTests : IDisposable
{
    private readonly KcpPeer _server = new();
    private readonly NetRun<NetUdpUtil> _run = new();

    public void Dispose()
    {
        _run.Dispose();
        _server.Dispose();
    }

    private NetUdpUtil Net => _run.Net;

    /// <summary>Connects and sends a first packet, from which the server learns the client's address.</summary>
    private void Connect()
    {
        Assert.True(_run.Connect(_server.Port));
        Net.SetNetStateType(NetStateType.Connect);
        Net.InsertSendPacket(3, 3, [], null);
        Until(() => _server.Messages.Count > 0);
        // The first packet is dropped from the list so that tests can count and index messages
        // from zero.
        _server.Messages.Clear();
    }

    /// <summary>
    /// The server is stepped before each check, because it has no thread here that would do so. The
    /// caller's expression is handed on, so that a failed wait names the test's condition and not
    /// this lambda.
    /// </summary>
    private void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string expected = "") => _run.Until(() =>
    {
        _server.Step();
        return condition();
    }, expected);

    [Fact]
    public void A_client_can_exchange_packets_with_a_server_over_UDP()
    {
        Connect();
        string? answer = null;
        // Read before sending: the next packet takes the following number, and the answer must
        // carry the same one to reach the callback.
        uint seqID = NetBaseUtil.GetSeqID() + 1;
        Assert.True(Net.InsertSendPacket(3, 4, [8, 1], pck => answer = Convert.ToHexString(pck.ProtoBuf!, 0, pck.ProtoLen)));
        Until(() => _server.Messages.Count == 1);
        Assert.Equal(SamplePackets.Bytes(4, seqID, 8, 1), _server.Messages[0]);
        _server.Send(SamplePackets.Bytes(4, seqID, 8, 2));
        // With sequence number 0 this is no answer to a request, so it has to turn up among the
        // battle packets instead of in the callback.
        _server.Send(SamplePackets.Bytes(150, 0, 5));
        Until(() => answer != null && _run.Packets.Count == 1);
        Assert.Equal(("0802", "battle 3.150 05"), (answer, _run.Packets[0]));
    }

    [Fact]
    public void Packets_after_a_lost_datagram_are_delivered_as_soon_as_it_is_retransmitted()
    {
        Connect();
        int lost = 1;
        // The first call compares 1 <= 0 and loses the datagram. The second compares 0 <= 0, and
        // from then on everything arrives.
        _server.Arrives = () => lost-- <= 0;
        for (byte i = 0; i < 20; i++) _server.Send(SamplePackets.Bytes(150, 0, i));
        // The server must still be stepped here, since it has to retransmit. KCP delivers in
        // order, so packets behind the gap are held back until it is filled.
        Until(() => _run.Packets.Count > 0);
        // The lost datagram was retransmitted, so the client has all 20 now. It must deliver them without waiting for more.
        _run.Until(() => _run.Packets.Count == 20);
        Assert.Equal(Enumerable.Range(0, 20).Select(i => $"battle 3.150 {i:X2}"), _run.Packets);
    }

    [Fact]
    public void The_next_datagram_repeats_the_data_of_a_lost_one()
    {
        Connect();
        Net.InsertSendPacket(3, 4, [1], null);
        // Reading straight from the socket takes the datagram away before the peer's KCP sees it,
        // which amounts to a loss.
        _server.Socket.Receive(new byte[1024]);
        Net.InsertSendPacket(3, 4, [2], null);
        // Neither side is stepped while waiting, so no later resend can help: the single Step
        // below must find both messages in one datagram.
        Patience.Until(() => _server.Socket.Available > 0, () => Thread.Sleep(1));
        _server.Step();
        Assert.Equal([1, 2], _server.Messages.Select(message => message[^1]));
    }

    [Fact]
    public void No_datagram_is_longer_than_the_MTU()
    {
        const int Mtu = 200;
        Net.SetMtu(Mtu);
        Connect();
        for (int i = 0; i < 3; i++)
        {
            // The server never acknowledges these packets, so their data is due to be repeated.
            // Two payloads of 100 bytes plus headers would exceed 200, so the repetition has to
            // give way to the limit.
            Net.InsertSendPacket(3, 4, new byte[100], null);
            Assert.InRange(_server.Socket.Receive(new byte[1024]), 100, Mtu);
        }
    }

    [Fact]
    public void Only_datagrams_from_the_server_are_accepted()
    {
        Connect();
        using var otherSender = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        var client = new IPEndPoint(IPAddress.Loopback, ((IPEndPoint)_server.Client).Port);
        otherSender.SendTo([], client);
        otherSender.SendTo(new byte[5000], client);
        // Sent after the two foreign datagrams, so its arrival shows that neither the empty nor
        // the oversized one ended reception.
        _server.Send(SamplePackets.Bytes(152, 0));
        Until(() => _run.Packets.Count == 1);
        Assert.Equal(["Connect Success 0.0"], _run.Results);

        // The same empty datagram does produce a result when it comes from the server's own
        // socket, so the sender makes the difference.
        _server.Socket.SendTo([], client);
        Until(() => _run.Results.Count == 2);
        Assert.Equal("Receive Success 0.0", _run.Results[1]);
    }

    [Fact]
    public void A_client_can_use_UDP_with_an_IPv6_server()
    {
        Assert.SkipUnless(Socket.OSSupportsIPv6, "This machine has no IPv6.");
        using var server = new Socket(AddressFamily.InterNetworkV6, SocketType.Dgram, ProtocolType.Udp);
        server.Bind(new IPEndPoint(IPAddress.IPv6Loopback, 0));
        var client = new NetUdp(1, "test");
        Assert.Equal(NetRuntimeStateType.Success, client.ConnectTo("::1", ((IPEndPoint)server.LocalEndPoint!).Port));
        // The second argument is the number of bytes to send, so only two of the three may arrive.
        Assert.Equal(NetRuntimeStateType.Success, client.Send([1, 2, 3], 2));
        EndPoint from = new IPEndPoint(IPAddress.IPv6Any, 0);
        byte[] datagram = new byte[10];
        Assert.Equal(2, server.ReceiveFrom(datagram, ref from));
        server.SendTo([4, 5, 6], from);
        int length = 0;
        Assert.Equal(NetRuntimeStateType.Success, client.Receive(datagram, ref length, 0, datagram.Length));
        Assert.Equal((3, true), (length, client.IsFromServer()));
        client.Close();
    }

    [Fact]
    public void Packets_that_cannot_be_sent_are_rejected_and_logged()
    {
        using var log = new LogLines();
        Assert.False(Net.InsertSendPacket(3, 1, [], null));
        Connect();
        int free = PacketPool.FreePackets;
        Assert.False(Net.InsertSendPacket(3, 1, null, null));
        // A message is 16 bytes longer than its payload, so this one would have 61,977 bytes, one
        // more than the limit. The callback is given to check that a rejected request keeps no
        // packet from the pool.
        Assert.False(Net.InsertSendPacket(3, 1, new byte[61_976 - 15], _ => { }));
        Assert.Equal(free, PacketPool.FreePackets);
        Assert.Equal(2, log.Count(line => line.StartsWith("Net: NetUdpUtil.InsertSendPacket: ")));
        Net.SetNetStateType(NetStateType.Wait);
        // The largest payload that fits: 61,976 with its 16 extra bytes. It is accepted in the
        // Wait state and must reach the server once the state is Connect again.
        Assert.True(Net.InsertSendPacket(3, 1, new byte[61_976 - 16], null));
        Net.SetNetStateType(NetStateType.Connect);
        Until(() => _server.Messages.Count == 1);
        Assert.Equal(61_976, _server.Messages[0].Length);
    }

    [Fact]
    public void Closing_a_UDP_connection_takes_effect_immediately_and_releases_its_packets()
    {
        Connect();
        int free = PacketPool.FreePackets;
        // The server is not stepped again, so the callback never gets its answer and the request
        // is still pending when Close has to release it.
        Net.InsertSendPacket(3, 4, [], _ => { });
        _run.Loop.Step(0.02f);
        Net.Close();
        Assert.Equal(free, PacketPool.FreePackets);
        Assert.False(Net.InsertSendPacket(3, 4, [], null));
        Assert.InRange(_run.TimeToClose(() =>
        {
            // Once the client has sent a datagram, its receive thread blocks until it receives one.
            _run.Connect(_server.Port);
            Net.InsertSendPacket(3, 3, [], null);
            // The pauses give the receive thread time to enter its blocking call before the
            // closing is timed.
            for (int i = 0; i < 10; i++, Thread.Sleep(2)) _run.Loop.Step(0.02f);
        }), 0, 99);
    }

    [Fact]
    public void Damaged_messages_neither_close_a_UDP_connection_nor_leak_memory()
    {
        Connect();
        int free = PacketPool.FreePackets;
        byte[] damaged = SamplePackets.Bytes(150, 0, 1);
        damaged[^1]++;
        // One message has a changed last byte, two are shorter than the 16 bytes that precede a
        // payload, and one consists of zeros.
        foreach (byte[] message in new[] { damaged, [1, 2], [0], new byte[40] }) _server.Send(message);
        // KCP keeps the order, so once this valid packet is delivered, the damaged ones before it
        // have been dealt with.
        _server.Send(SamplePackets.Bytes(150, 0, 9));
        Until(() => _run.Packets.Count == 1);
        Assert.Equal("battle 3.150 09", _run.Packets[0]);
        Assert.Equal(free, PacketPool.FreePackets);
    }
}
