/*
 * Checks the TCP client against a real listener on the loopback interface: how it connects, frames
 * the byte stream, matches responses, reconnects, reports errors and closes. Connect opens the
 * client's side through NetRun and then takes the server's side from the listener into _server. A
 * test sends raw packets through _server or reads the client's packets from it. The client
 * delivers packets while the engine loop runs, so tests step the loop with Until or Step before
 * they look at Packets and Results. After a reconnect, Accept must be called again before _server
 * is used.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Game;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

public sealed class TcpTests : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port. Port returns the chosen one, which is known only
    /// after Start.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly NetRun<NetTcpUtil> _run = new();
    /// <summary>
    /// Stays null in tests that never accept a connection, so Dispose and Accept check for null.
    /// </summary>
    private Socket _server = null!;

    public TcpTests() => _listener.Start();

    public void Dispose()
    {
        _run.Dispose();
        _server?.Dispose();
        _listener.Dispose();
    }

    private int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    private NetTcpUtil Net => _run.Net;

    private void Connect()
    {
        Assert.True(_run.Connect(Port));
        // The client still reports the state Disconnect when it announces a successful connection,
        // so the caller sets the new state. In the state Wait, for example, InsertSendPacket
        // refuses packets.
        Net.SetNetStateType(NetStateType.Connect);
        Accept();
    }

    private void Accept()
    {
        // After a reconnect, this drops the server's end of the previous connection.
        _server?.Dispose();
        Patience.Until(() => _listener.Pending(), static () => Thread.Sleep(1));
        _server = _listener.AcceptSocket();
        // Without this, the system may hold back small packets to combine them.
        _server.NoDelay = true;
        // Lets a test fail after 5 seconds if an expected packet doesn't come, instead of blocking
        // forever.
        _server.ReceiveTimeout = 5000;
    }

    /// <summary>Receives packets at the server and returns their sequence IDs. The packets must not have a body.</summary>
    private List<uint> ReceiveSeqIDs(int count)
    {
        // The stream doesn't own the socket, so disposing it leaves the connection open.
        using var stream = new NetworkStream(_server);
        var ids = new List<uint>();
        // A packet without a body is exactly one 16-byte header, with the sequence ID in
        // big-endian order at offset 8. A body would shift all following reads.
        var buf = new byte[16];
        while (ids.Count < count)
        {
            stream.ReadExactly(buf);
            ids.Add(DataConverter.ReadUInt(buf, 8, true));
        }
        return ids;
    }

    [Fact]
    public void TCP_packets_that_arrive_byte_by_byte_are_reassembled()
    {
        Connect();
        // The packets have 18, 16 and 16 bytes. The first matches the filter set in NetRun and
        // goes to the battle, the second goes to the scripts. The third has a sequence ID that
        // belongs to no request and is expected at neither of them.
        byte[] all = [.. SamplePackets.Bytes(150, 0, 1, 2), .. SamplePackets.Bytes(152, 0), .. SamplePackets.Bytes(2, 99)];
        foreach (byte part in all)
        {
            _server.Send([part]);
            _run.Loop.Step(0.02f);
        }
        _run.Until(() => _run.Packets.Count == 2);
        Assert.Equal(["battle 3.150 0102", "scripts 3.152 "], _run.Packets);
    }

    [Fact]
    public void Scripts_can_send_a_request_to_a_server_and_receive_the_response()
    {
        ProtocolUtil.Init();
        using var lua = new LuaState();
        // The script returns its table at once, and the callbacks add to it later: first the
        // result of the connection, then the answer.
        LuaTable heard = (LuaTable)lua.Load("""
            local net, port = ...
            local heard = {}
            net:Connect(1, "Room", "127.0.0.1", port, function(state, op, result)
              table.insert(heard, Game.NetBaseUtil.GetSocketStateInfo(state, op, result))
            end, 0)
            net:SetNetStateType(Game.NetStateType.Connect)
            local request = com.quorvanel.zorva.protocol.game.LockstepInitedFightRequest()
            net:InsertSendPacket(3, 4, Game.ProtocolUtil.Serialize(request, 1), function(packet)
              local answer = Game.ProtocolUtil.Deserialize("LockstepInitedFightResponse", packet.ProtoBuf, packet.ProtoLen, 150)
              table.insert(heard, answer.start)
            end)
            return heard
            """u8.ToArray(), "test.lua").Call(Net, Port)!;
        Accept();
        // The response must carry the sequence ID of the request, otherwise its callback isn't
        // found. The body 08 01 sets start to true.
        _server.Send(SamplePackets.Bytes(4, ReceiveSeqIDs(1)[0], 8, 1));
        _run.Until(() => heard[2] != null);
        Assert.Equal("NetStateType: [Disconnect], NetOpStateType: [Connect], NetRuntimeStateType: [Success] ", heard[1]);
        Assert.Equal(true, heard[2]);
    }

    [Fact]
    public void No_response_is_lost_no_matter_how_fast_it_arrives()
    {
        Connect();
        const int Count = 3000;
        int answers = 0;
        for (int i = 0; i < Count; i++)
        {
            Assert.True(Net.InsertSendPacket(3, 4, [], _ => answers++));
            // The server answers as soon as it has read the request, so the response may arrive
            // while the client is still busy with sending. A request that is registered too late
            // would lose its answer, and the count would never reach 3000.
            _server.Send(SamplePackets.Bytes(4, ReceiveSeqIDs(1)[0]));
        }
        _run.Until(() => answers == Count);
        // A response without its request, or a timeout, must not have caused another result.
        Assert.Equal(["Connect Success 0.0"], _run.Results);
    }

    [Fact]
    public void A_request_without_a_response_is_reported_in_every_frame_but_logged_only_once()
    {
        Connect();
        using var log = new LogLines();
        Net._answerTime = 0.05f;
        int answers = 0;
        Net.InsertSendPacket(3, 9, [], _ => answers++);
        uint seqID = ReceiveSeqIDs(1)[0];
        // One result is the connection, so more than two means that the timeout was reported at
        // least twice.
        _run.Until(() => _run.Results.Count > 2);
        Assert.Equal("Receive TimeOutError 3.9", _run.Results[^1]);
        Assert.Single(log, line => line.EndsWith("receive time out !"));
        // The request stays queued after its timeout, so a late response still reaches the
        // callback and ends the reports.
        _server.Send(SamplePackets.Bytes(9, seqID));
        _run.Until(() => answers == 1);
        int reports = _run.Results.Count;
        _run.Loop.Step(0.02f);
        Assert.Equal(reports, _run.Results.Count);
    }

    /// <summary>
    /// The first four bytes are the length and the next two the flag, which is logged as two
    /// decimal numbers in a row: 71 76 gives 113 and 118. A length of 15 is less than the header
    /// and 262145 is more than 256 KB. In the fourth case, 9 of 20 bytes arrive, which leaves 11.
    /// In the last one, the stream ends within the header.
    /// </summary>
    [Theory]
    [InlineData("0000000F7176", "header len: 15, flag: 113118")]
    [InlineData("000400017176", "header len: 262145, flag: 113118")]
    [InlineData("000000107177", "header len: 16, flag: 113119")]
    [InlineData("000000147176000000", "Receive data failed, whole data: 20, data left: 11")]
    [InlineData("000000", "Connect is closed !")]
    public void A_corrupted_TCP_stream_is_reported_once_and_no_longer_read(string hex, string reason)
    {
        Connect();
        using var log = new LogLines();
        _server.Send(Convert.FromHexString(hex));
        // Ends the stream, so that a client waiting for the rest of a packet notices that it won't
        // come.
        _server.Shutdown(SocketShutdown.Send);
        _run.Until(() => _run.Results.Count > 1);
        // A few more frames show that the error isn't reported again.
        for (int i = 0; i < 5; i++) _run.Loop.Step(0.02f);
        Assert.Equal(["Connect Success 0.0", "Receive FatalError 0.0"], _run.Results);
        Assert.Contains(log, line => line.EndsWith(reason));
    }

    [Fact]
    public void Damaged_packets_neither_close_a_TCP_connection_nor_leak_memory()
    {
        // Fills the pool with enough packets for both threads. Otherwise it may grow during the test.
        PacketPool.Init();
        Connect();
        _server.Send(SamplePackets.Bytes(150, 0, 7));
        _run.Until(() => _run.Packets.Count == 1);
        int free = PacketPool.FreePackets;
        byte[] damaged = SamplePackets.Bytes(150, 0, 1);
        // Changes the body but not the length, so the checksum fails while the client still finds
        // the start of the next packet.
        damaged[^1]++;
        for (int i = 0; i < 50; i++) _server.Send(damaged);
        _server.Send(SamplePackets.Bytes(150, 0, 8));
        _run.Until(() => _run.Packets.Count == 2);
        Assert.Equal("battle 3.150 08", _run.Packets[1]);
        // One packet may still have been in use when the pool was first counted.
        Assert.InRange(PacketPool.FreePackets, free, free + 1);
        free = PacketPool.FreePackets;
        // With its header, this body exceeds the size limit. The packet that was taken for it must
        // go back to the pool even though sending is refused.
        Assert.False(Net.InsertSendPacket(3, 1, new byte[0x40000], null));
        Assert.Equal(free, PacketPool.FreePackets);
    }

    [Fact]
    public void A_hundred_thousand_corrupted_packets_neither_crash_the_client_nor_leak_memory()
    {
        ProtocolUtil.Init();
        // Another test may have left its battle running. The bodies of sent packets would then stay in memory.
        Packet.s_bIsInFight = false;
        // Set by the marker packet that ends each round. TCP keeps the order, so all packets of
        // the round were read before it.
        bool isLast = false;
        Connect();
        Net.SetEventCSCallBack(pck =>
        {
            // The marker's body FF FF FF isn't a valid message, so it is caught here and not
            // passed on for decoding.
            if (pck.SubID == 150 && pck.ProtoLen == 3 && pck.ProtoBuf![0] == 0xFF) isLast = true;
            else ProtocolUtil.Push_CallBack(pck);
        });
        Net.SetEventLuaCallBack(pck => ProtocolUtil.Deserialize("FightInitData", pck.ProtoBuf, pck.ProtoLen, 151));
        var packets = new AlteredPackets(1);
        long before = 0;
        for (int round = 0; round < 110; round++)
        {
            // The first 10 rounds let pools and caches grow before memory is measured. The other
            // 100 rounds send the hundred thousand packets.
            if (round == 10) before = GC.GetTotalMemory(forceFullCollection: true);
            for (int i = 0; i < 1000; i++) _server.Send(packets.Next());
            _server.Send(SamplePackets.Bytes(150, 0, 0xFF, 0xFF, 0xFF));
            _run.Until(() => isLast);
            isLast = false;
        }
        // The limit leaves room for the packet pool, which grows if many packets wait at the same time.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 6_000_000);
        // The damage must stay within single packets: a broken stream would have added a
        // FatalError.
        Assert.Equal(["Connect Success 0.0"], _run.Results);
    }

    [Fact]
    public void Unanswered_requests_are_sent_again_after_reconnecting_unless_they_are_discarded()
    {
        Connect();
        // The next packets get the IDs 4294967295, 0 and 1, so the test also covers the overflow.
        NetBaseUtil.SetSeqID(uint.MaxValue - 1);
        Net.InsertSendPacket(3, 3, [], _ => { });
        Net.InsertSendPacket(3, 1, [], null);
        Net.InsertSendPacket(3, 4, [], _ => { });
        Assert.Equal([uint.MaxValue, 0, 1], ReceiveSeqIDs(3));

        Assert.True(Net.ReConnect(false));
        Accept();
        Net.InsertSendPacket(3, 1, [], null);
        // Requests with a callback are sent again under their old IDs and before new packets. The
        // packet with ID 0 had no callback, so it expects no response and isn't repeated.
        Assert.Equal([uint.MaxValue, 1, 2], ReceiveSeqIDs(3));

        Assert.True(Net.ReConnect(true));
        Accept();
        Net.InsertSendPacket(3, 1, [], null);
        // Passing true discards the waiting requests, so only the new packet arrives. The
        // numbering still continues.
        Assert.Equal([3], ReceiveSeqIDs(1));
    }

    [Fact]
    public void A_network_callback_can_safely_throw_an_exception_or_close_the_connection()
    {
        Connect();
        int calls = 0;
        Net.SetEventLuaCallBack(_ =>
        {
            // The exception must not stop the delivery of the packets that follow.
            if (++calls == 1) throw new InvalidOperationException("broken");
            // Replaces the connection while the client is still delivering packets from the old
            // one.
            if (calls == 3) Net.ReConnect(true);
        });
        for (uint i = 0; i < 5; i++) _server.Send(SamplePackets.Bytes(155, i));
        _run.Until(() => calls == 3);
        Accept();
        _server.Send(SamplePackets.Bytes(155, 9));
        _run.Until(() => calls == 4);

        // Closes the connection from within the callback that reports its success. ReConnect must
        // notice this and return false.
        _run.OnResult = Net.Close;
        Assert.False(Net.ReConnect(true));
        Assert.False(Net.IsConnected());
    }

    [Fact]
    public void Packets_for_scripts_still_arrive_while_logic_frames_are_held_back()
    {
        Connect();
        Net.AddPacketHold(3, 150);
        foreach (byte subID in new byte[] { 150, 151, 152 }) _server.Send(SamplePackets.Bytes(subID, 0));
        _run.Until(() => _run.Packets.Count == 1);
        _run.Until(() => _run.Packets.Count == 2);
        Net.ClearPacketHold();
        _run.Until(() => _run.Packets.Count == 3);
        // The logic frame arrived first but comes last. Holding it back doesn't block the packets
        // behind it.
        Assert.Equal(["scripts 3.151 ", "scripts 3.152 ", "battle 3.150 "], _run.Packets);
    }

    [Fact]
    public void A_TCP_connection_closes_immediately_even_if_its_threads_are_blocked()
    {
        // The server sends nothing, so the client's receive thread is waiting for data when the
        // connection is closed.
        Assert.InRange(_run.TimeToClose(Connect), 0, 99);
        Assert.InRange(_run.TimeToClose(() =>
        {
            // The server reads nothing, so the send thread blocks.
            Connect();
            // These 10 MB are meant to exceed what the socket buffers take. The pause afterwards
            // gives the thread time to fill them.
            for (int i = 0; i < 50; i++) Net.InsertSendPacket(3, 1, new byte[200_000], null);
            Thread.Sleep(50);
        }), 0, 99);
    }

    [Fact]
    public void The_result_of_every_connection_attempt_is_reported()
    {
        Connect();
        Net.InsertSendPacket(3, 4, [], _ => { });
        Net.SetNetStateType(NetStateType.Wait);
        Assert.False(Net.InsertSendPacket(3, 4, [], null));

        Net.SetNetConnectWaitMS(50);
        Net.SetNetReConnectTimes(2);
        Stopwatch clock = Stopwatch.StartNew();
        Assert.False(_run.Connect(1));
        // Two attempts of 50 ms each make at least 100 ms, yet they are reported as one result.
        Assert.InRange(clock.ElapsedMilliseconds, 100, 20_000);
        Net.SetNetReConnectTimes(0);
        // With zero attempts, even a listening server isn't reached, and the result is a timeout.
        Assert.False(_run.Connect(Port));
        // The name is looked up before any attempt is made, so a wrong name gives SocketError even
        // with zero attempts.
        Assert.False(_run.Connect(Port, "no such host"));
        Assert.Equal(["Connect Success 0.0", "Connect TimeOutError 0.0", "Connect TimeOutError 0.0", "Connect SocketError 0.0"], _run.Results);
    }

    [Theory]
    [InlineData("127.0.0.1", false)]
    [InlineData("localhost", false)]
    [InlineData("::1", true)]
    public void IPv6_is_used_only_for_servers_without_an_IPv4_address(string host, bool isIPV6)
    {
        var socket = new NetTcp(1, "test", 100, 1);
        Assert.Equal(isIPV6 ? IPAddress.IPv6Loopback : IPAddress.Loopback, socket.GetIPByServerAdress(host));
        // IsIPV6 depends on the address found by the call before it, so the order matters.
        Assert.Equal(isIPV6, socket.IsIPV6());
        // A real connection is tested only for IPv6, and only if the system supports it.
        if (!isIPV6 || !Socket.OSSupportsIPv6) return;
        using var listener = new TcpListener(IPAddress.IPv6Loopback, 0);
        listener.Start();
        Assert.Equal(NetRuntimeStateType.Success, socket.ConnectTo(host, ((IPEndPoint)listener.LocalEndpoint).Port));
        socket.Close();
    }

    [Fact]
    public void Reconnecting_does_not_need_a_new_DNS_query()
    {
        // The lookup function is static and shared with other tests, so it is set back at the end.
        // The first lookup succeeds and its address is remembered.
        ServerNames.Ask = static _ => [IPAddress.Loopback];
        ServerNames.LookUp("arena.test");
        // Without a network connection, DNS queries fail.
        ServerNames.Ask = static _ => throw new SocketException((int)SocketError.TryAgain);
        Assert.True(_run.Connect(Port, "arena.test"));
        Assert.True(Net.ReConnect(true));
        // The remembered address is returned although the lookup function now throws.
        Assert.Equal(IPAddress.Loopback, ServerNames.LookUp("arena.test"));
        ServerNames.Ask = Dns.GetHostAddresses;
    }

    [Theory]
    [InlineData(SocketError.Success, true, ServerAnswer.Here)]
    [InlineData(SocketError.Success, false, ServerAnswer.Nobody)]
    [InlineData(SocketError.HostNotFound, true, ServerAnswer.UnknownName)]
    [InlineData(SocketError.TryAgain, true, ServerAnswer.Nobody)]
    public void A_wrong_server_name_is_distinguished_from_a_server_that_is_not_running(SocketError lookUpResult, bool listens, ServerAnswer expected)
    {
        ServerNames.Ask = _ => lookUpResult == SocketError.Success ? [IPAddress.Loopback] : throw new SocketException((int)lookUpResult);
        // The name contains the lookup result, so an address remembered for a successful case
        // can't hide a failing one.
        ServerCall call = new($"{lookUpResult}.test", listens ? Port : 1);
        _run.Until(() => call.Answer != ServerAnswer.Awaited);
        ServerNames.Ask = Dns.GetHostAddresses;
        // A temporary lookup failure (TryAgain) says nothing about the name, so it counts as
        // Nobody. Only HostNotFound proves the name wrong.
        Assert.Equal(expected, call.Answer);
    }

    [Fact]
    public void Connecting_to_a_server_that_does_not_respond_times_out()
    {
        // Fill the listener's queue, so that it doesn't respond to further connections.
        using var full = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        full.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        full.Listen(0);
        List<Socket> clients = [.. Enumerable.Range(0, 3).Select(_ => new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { Blocking = false })];
        // A non-blocking connect throws at once because the connection is still pending. The
        // attempt itself goes on and takes a place in the queue.
        foreach (Socket pendingClient in clients) Assert.ThrowsAny<SocketException>(() => pendingClient.Connect(full.LocalEndPoint!));

        Net.SetNetConnectWaitMS(100);
        Stopwatch clock = Stopwatch.StartNew();
        Assert.False(_run.Connect(((IPEndPoint)full.LocalEndPoint!).Port));
        Assert.InRange(clock.ElapsedMilliseconds, 100, 20_000);
        Assert.Equal(["Connect TimeOutError 0.0"], _run.Results);
        clients.ForEach(c => c.Dispose());
    }
}
