using System;
using System.Collections;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using Game;

namespace Zorva.Relay;

/// <summary>
/// The server that forwards the players' actions. It uses TCP and UDP on the same port. A single thread handles everything, and sleeps
/// until data arrives or a logic frame is due.
/// </summary>
internal sealed class Relay : IDisposable
{
    /// <summary>Limits for unauthenticated TCP connections: in total, and for each address.</summary>
    private const int MaxUnauthenticated = 500, MaxPerAddress = 8;

    /// <summary>The maximum number of unauthenticated KCP sessions in total.</summary>
    private const int MaxUnauthenticatedSessions = 8;

    /// <summary>
    /// Selects the /24 subnet of an IPv4 address, which usually belongs to one owner. Addresses are stored as a uint whose lowest byte is
    /// the first byte of the address.
    /// </summary>
    private const uint SubnetMask = 0xFFFFFF;

    /// <summary>
    /// Maximum numbers of new connections and datagrams per iteration of the main loop, so that a flood can't delay a logic frame.
    /// </summary>
    private const int MaxAccepts = 200, MaxDatagrams = 500;

    private readonly RelayOptions _options;
    private readonly Link _link;
    private readonly Room _room;
    private readonly Uploads _uploads;
    private readonly Socket _listener, _datagrams;
    private readonly SocketAddress _source = new(AddressFamily.InterNetwork);
    private readonly byte[] _datagram = new byte[2048];
    /// <summary>TCP connections, oldest first.</summary>
    private readonly OrderedDictionary<Socket, TcpPeer> _streams = [];
    private readonly Dictionary<(ulong Source, uint Session), UdpPeer> _sessions = [];
    private readonly List<Peer> _peers = [];
    private readonly List<Socket> _readable = [], _writable = [];
    private bool _isStopping;

    public Relay(RelayOptions options)
    {
        _options = options;
        _link = new Link(options.Seed);
        _uploads = new Uploads(options.Uploads);
        _room = new Room(options, _uploads);
        (_listener, _datagrams) = Bind(new IPEndPoint(options.IsOpen ? IPAddress.Any : IPAddress.Loopback, options.Port));
        _listener.Listen();
        _listener.Blocking = false;
        Port = ((IPEndPoint)_listener.LocalEndPoint!).Port;
        _datagrams.Blocking = false;
        _datagrams.ReceiveBufferSize = 1 << 20;
    }

    public int Port { get; }

    /// <summary>Lines from standard input, queued by another thread.</summary>
    public ConcurrentQueue<string> Commands { get; } = new();

    public void Run()
    {
        Console.WriteLine($"listening on port {Port}, seed {_options.Seed}");
        Console.WriteLine(Invitation.Write(_options, Port));
        while (!_isStopping)
        {
            Wait();
            while (Commands.TryDequeue(out string? command)) Execute(command.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            foreach (Socket socket in _readable)
            {
                if (_streams.TryGetValue(socket, out TcpPeer? stream)) stream.Read();
            }
            ReceiveDatagrams();
            _link.Deliver();
            foreach (Peer peer in _peers) Handle(peer);
            // Accept new connections only after all received packets have been handled. Accepting may drop unauthenticated connections, and
            // clients that have just sent their password must not be among them.
            Accept();
            _room.Update();
            _link.Deliver();
            foreach (TcpPeer stream in _streams.Values)
            {
                if (!stream.IsClosed && stream.IsSending) stream.Write();
            }
            CloseFailed();
        }
        _room.Close();
    }

    public void Dispose()
    {
        foreach (Peer peer in _peers) peer.Close();
        _listener.Dispose();
        _datagrams.Dispose();
    }

    /// <summary>
    /// Opens a TCP and a UDP socket on the same port. If the port is 0, the system chooses one that is free for TCP. If that port isn't
    /// free for UDP, tries again with another one.
    /// </summary>
    private static (Socket Listener, Socket Datagrams) Bind(IPEndPoint address)
    {
        const int MaxAttempts = 1000;
        for (int attempt = 1; ; attempt++)
        {
            Socket listener = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            Socket datagrams = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            try
            {
                listener.Bind(address);
                datagrams.Bind(listener.LocalEndPoint!);
                return (listener, datagrams);
            }
            catch (SocketException) when (address.Port == 0 && attempt < MaxAttempts)
            {
                listener.Dispose();
                datagrams.Dispose();
            }
        }
    }

    /// <summary>
    /// Sleeps until data arrives or a logic frame is due, but at most 10 ms, because console commands and KCP sessions must be polled.
    /// </summary>
    private void Wait()
    {
        const double MaxWait = 0.01;
        _readable.Clear();
        _writable.Clear();
        _readable.Add(_listener);
        _readable.Add(_datagrams);
        foreach (TcpPeer stream in _streams.Values)
        {
            if (stream.IsMuted) continue;
            _readable.Add(stream.Socket);
            if (stream.IsSending) _writable.Add(stream.Socket);
        }
        double time = Math.Clamp(Math.Min(_room.NextFrameTime, _link.NextDue) - Link.Now, 0, MaxWait);
        Socket.Select((IList)_readable, _writable.Count > 0 ? _writable : null, null, (int)(time * 1_000_000));
    }

    private void Accept()
    {
        int before = _peers.Count;
        for (int i = 0; i < MaxAccepts && _listener.Poll(0, SelectMode.SelectRead); i++)
        {
            try
            {
                Socket client = _listener.Accept();
                var stream = new TcpPeer(client, BitConverter.ToUInt32(((IPEndPoint)client.RemoteEndPoint!).Address.GetAddressBytes()), _link, _uploads);
                _streams.Add(client, stream);
                _peers.Add(stream);
            }
            catch (SocketException)
            {
                // Ignore the error: the client has already disconnected.
            }
        }
        if (_peers.Count > before) DropUnauthenticated();
    }

    /// <summary>
    /// Drops the oldest unauthenticated connections of an address that has too many. If there are still too many in total, drops the oldest
    /// ones of the subnet that has the most. Real players authenticate immediately, so a flood from a few subnets can't keep them out.
    /// </summary>
    private void DropUnauthenticated()
    {
        List<TcpPeer> peers = [.. _streams.Values.Where(static stream => !stream.IsClosed && stream.IsUnauthenticated)];
        foreach (IGrouping<uint, TcpPeer> sameAddress in peers.GroupBy(static peer => peer.Address))
        {
            foreach (TcpPeer surplus in sameAddress.SkipLast(MaxPerAddress)) surplus.Close();
        }
        peers.RemoveAll(static peer => peer.IsClosed);
        List<Queue<TcpPeer>> subnets = [.. peers.GroupBy(static peer => peer.Address & SubnetMask).Select(static subnet => new Queue<TcpPeer>(subnet))];
        for (int count = peers.Count; count > MaxUnauthenticated; count--) subnets.MaxBy(static subnet => subnet.Count)!.Dequeue().Close();
    }

    private void ReceiveDatagrams()
    {
        for (int i = 0; i < MaxDatagrams && (_datagrams.Available > 0 || _datagrams.Poll(0, SelectMode.SelectRead)); i++)
        {
            int length;
            try
            {
                length = _datagrams.ReceiveFrom(_datagram, SocketFlags.None, _source);
            }
            catch (SocketException)
            {
                // Receiving fails if a client has closed its port without disconnecting first. Ignore the error, because the client will
                // time out.
                continue;
            }
            if (length < 4) continue;
            uint session = BitConverter.ToUInt32(_datagram);
            // The first 8 bytes of the socket address are the address family, the port and the IPv4 address.
            (ulong Source, uint) key = (BitConverter.ToUInt64(_source.Buffer.Span), session);
            if (!_sessions.TryGetValue(key, out UdpPeer? peer))
            {
                if (!MayOpenSession(_datagram.AsSpan(0, length))) continue;
                var client = new SocketAddress(_source.Family, _source.Size);
                _source.Buffer.CopyTo(client.Buffer);
                peer = new UdpPeer(_datagrams, client, (uint)(key.Source >> 32), session, _link);
                if (!peer.HasKcp) continue;
                _sessions.Add(key, peer);
                _peers.Add(peer);
            }
            _link.Transfer(peer, _datagram.AsSpan(0, length), isOut: false);
        }
    }

    /// <summary>
    /// Returns whether a datagram may open a KCP session. The total number of unauthenticated sessions is limited, not the number for each
    /// address, because addresses can be spoofed. Players are exempt: their first datagram already contains their secret id.
    /// </summary>
    private bool MayOpenSession(ReadOnlySpan<byte> datagram) =>
        UdpPeer.ReadFirst(datagram) is { } body
        && (_room.MayOpenSession(body) || _sessions.Values.Count(static peer => peer.IsUnauthenticated) < MaxUnauthenticatedSessions);

    private void Handle(Peer peer)
    {
        while (!peer.IsClosed && !peer.IsMuted && peer.Inbox.TryPeek(out Packet? packet))
        {
            if (peer.Player == null && _room.IsMuted(packet))
            {
                peer.Mute(Link.Now + 0.1);
                return;
            }
            peer.Inbox.Dequeue();
            _room.Handle(peer, packet);
            PacketPool.RecoveryPacket(packet);
        }
    }

    private void CloseFailed()
    {
        foreach (Peer peer in _peers)
        {
            if (peer.IsClosed || peer.FindFailure() is not { } failure) continue;
            // Only log this for players, not for unauthenticated clients.
            if (failure.Length > 0 && !peer.IsUnauthenticated && peer.Player is { } player) peer.Log($"{player.Name} was disconnected: {failure}");
            peer.Close();
        }
        if (_peers.RemoveAll(static peer => peer.IsClosed) == 0) return;
        for (int i = _streams.Count - 1; i >= 0; i--)
        {
            if (_streams.GetAt(i).Value.IsClosed) _streams.RemoveAt(i);
        }
        foreach (((ulong, uint) key, UdpPeer peer) in _sessions)
        {
            if (peer.IsClosed) _sessions.Remove(key);
        }
    }

    private void Execute(string[] words)
    {
        switch (words)
        {
            case ["loss", var percent] when TryRead(percent, 100, out int loss): _link.Loss = loss; break;
            case ["mangle", var percent] when TryRead(percent, 100, out int corruption): _link.Corruption = corruption; break;
            case ["delay", var least, var extra] when TryRead(least, 60_000, out int delay) && TryRead(extra, 60_000, out int jitter):
                (_link.Delay, _link.Jitter) = (delay, jitter);
                break;
            case ["split"]: _link.IsSplit = true; break;
            case ["cut", .. var name] when _room.FindByName(string.Join(' ', name)) is { } player:
                player.Room?.Close();
                player.Fight?.Close();
                break;
            case ["mute", .. var name, var seconds] when TryRead(seconds, 3600, out int time) && _room.FindByName(string.Join(' ', name)) is { } player:
                player.MutedUntil = Link.Now + time;
                player.Room?.Mute(player.MutedUntil);
                player.Fight?.Mute(player.MutedUntil);
                break;
            case ["memory"]: Console.WriteLine($"memory {GC.GetTotalMemory(forceFullCollection: true)}"); return;
            case ["quit"]: _isStopping = true; return;
            case []: return;
            default:
                Console.WriteLine($"? {string.Join(' ', words)}: invalid command or unknown player. ./relay --help lists the commands.");
                return;
        }
        Console.WriteLine($"> {string.Join(' ', words)}");
    }

    private static bool TryRead(string text, int max, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number <= max;
}
