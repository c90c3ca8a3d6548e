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
/// A fight server for a room of friends. One port serves everything, and one thread does it: it waits until something
/// arrives or is due.
/// </summary>
internal sealed class Relay : IDisposable
{
    /// <summary>So many connections may still have to say whose they are, and so many of one address.</summary>
    private const int MostStrangers = 500, MostOfAddress = 8;

    /// <summary>The first three bytes of an address, which those of one owner mostly share.</summary>
    private const uint Place = 0xFFFFFF;

    /// <summary>What comes in a turn may not hold up a frame.</summary>
    private const int MostAccepted = 200, MostDatagrams = 500;

    private readonly RelayOptions _options;
    private readonly Line _line;
    private readonly Room _room;
    private readonly Uploads _uploads;
    private readonly Socket _listener, _datagrams;
    private readonly SocketAddress _source = new(AddressFamily.InterNetwork);
    private readonly byte[] _datagram = new byte[2048];
    /// <summary>From the oldest to the newest.</summary>
    private readonly OrderedDictionary<Socket, TcpPeer> _streams = [];
    private readonly Dictionary<(ulong Source, uint Conversation), UdpPeer> _conversations = [];
    private readonly List<Peer> _peers = [];
    private readonly List<Socket> _readable = [], _writable = [];
    private bool _quits;

    public Relay(RelayOptions options)
    {
        _options = options;
        _line = new Line(options.Seed);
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

    /// <summary>Lines of standard input, which another thread reads.</summary>
    public ConcurrentQueue<string> Commands { get; } = new();

    public void Run()
    {
        Console.WriteLine($"listening on port {Port}, seed {_options.Seed}");
        Console.WriteLine(Invitation.Write(_options, Port));
        while (!_quits)
        {
            Wait();
            while (Commands.TryDequeue(out string? command)) Do(command.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            foreach (Socket socket in _readable)
            {
                if (_streams.TryGetValue(socket, out TcpPeer? stream)) stream.Read();
            }
            TakeDatagrams();
            _line.Deliver();
            foreach (Peer peer in _peers) Handle(peer);
            // Whoever has just said who he is gives way to nobody.
            Accept();
            _room.Turn();
            _line.Deliver();
            foreach (TcpPeer stream in _streams.Values)
            {
                if (!stream.IsClosed && stream.IsSending) stream.Write();
            }
            EndBroken();
        }
        _room.Close();
    }

    public void Dispose()
    {
        foreach (Peer peer in _peers) peer.Close();
        _listener.Dispose();
        _datagrams.Dispose();
    }

    /// <summary>Both use the same port. For port 0 the system chooses one that is free for TCP, but it may be taken for UDP.</summary>
    private static (Socket Listener, Socket Datagrams) Bind(IPEndPoint address)
    {
        const int MostTries = 1000;
        for (int tries = 1; ; tries++)
        {
            Socket listener = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            Socket datagrams = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            try
            {
                listener.Bind(address);
                datagrams.Bind(listener.LocalEndPoint!);
                return (listener, datagrams);
            }
            catch (SocketException) when (address.Port == 0 && tries < MostTries)
            {
                listener.Dispose();
                datagrams.Dispose();
            }
        }
    }

    /// <summary>Until something arrives or is due, but no longer than commands and KCP can wait.</summary>
    private void Wait()
    {
        const double Longest = 0.01;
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
        double time = Math.Clamp(Math.Min(_room.NextFrame, _line.NextDue) - Line.Now, 0, Longest);
        Socket.Select((IList)_readable, _writable.Count > 0 ? _writable : null, null, (int)(time * 1_000_000));
    }

    private void Accept()
    {
        int before = _peers.Count;
        for (int i = 0; i < MostAccepted && _listener.Poll(0, SelectMode.SelectRead); i++)
        {
            try
            {
                Socket client = _listener.Accept();
                var stream = new TcpPeer(client, BitConverter.ToUInt32(((IPEndPoint)client.RemoteEndPoint!).Address.GetAddressBytes()), _line, _uploads);
                _streams.Add(client, stream);
                _peers.Add(stream);
            }
            catch (SocketException)
            {
                // It has gone again.
            }
        }
        if (_peers.Count > before) MakeRoom();
    }

    /// <summary>
    /// Of those who haven't said who they are some give way to the new ones: the oldest from where most of them come. Players
    /// say it soon, so nobody keeps them out by being there, however many come from a few places.
    /// </summary>
    private void MakeRoom()
    {
        List<TcpPeer> strangers = [.. _streams.Values.Where(static stream => !stream.IsClosed && stream.IsStranger)];
        foreach (IGrouping<uint, TcpPeer> neighbours in strangers.GroupBy(static stranger => stranger.Address))
        {
            foreach (TcpPeer surplus in neighbours.SkipLast(MostOfAddress)) surplus.Close();
        }
        strangers.RemoveAll(static stranger => stranger.IsClosed);
        List<Queue<TcpPeer>> places = [.. strangers.GroupBy(static stranger => stranger.Address & Place).Select(static place => new Queue<TcpPeer>(place))];
        for (int count = strangers.Count; count > MostStrangers; count--) places.MaxBy(static place => place.Count)!.Dequeue().Close();
    }

    private void TakeDatagrams()
    {
        for (int i = 0; i < MostDatagrams && (_datagrams.Available > 0 || _datagrams.Poll(0, SelectMode.SelectRead)); i++)
        {
            int length;
            try
            {
                length = _datagrams.ReceiveFrom(_datagram, SocketFlags.None, _source);
            }
            catch (SocketException)
            {
                // A client's port is closed: it will say so itself, or fall silent.
                continue;
            }
            if (length < 4) continue;
            uint conversation = BitConverter.ToUInt32(_datagram);
            // Family, port and address.
            (ulong Source, uint) key = (BitConverter.ToUInt64(_source.Buffer.Span), conversation);
            if (!_conversations.TryGetValue(key, out UdpPeer? peer))
            {
                if (!MayBegin(_datagram.AsSpan(0, length))) continue;
                var client = new SocketAddress(_source.Family, _source.Size);
                _source.Buffer.CopyTo(client.Buffer);
                peer = new UdpPeer(_datagrams, client, (uint)(key.Source >> 32), conversation, _line);
                if (!peer.IsMade) continue;
                _conversations.Add(key, peer);
                _peers.Add(peer);
            }
            _line.Carry(peer, _datagram.AsSpan(0, length), isOut: false);
        }
    }

    /// <summary>
    /// Anybody can send datagrams under thousands of addresses. Only a player's first one begins a conversation however many
    /// strangers do: it tells at once who he is.
    /// </summary>
    private bool MayBegin(ReadOnlySpan<byte> datagram) =>
        UdpPeer.ReadFirst(datagram) is { } body
        && (_room.LetsBegin(body) || _conversations.Values.Count(static peer => peer.IsStranger) < MostOfAddress);

    private void Handle(Peer peer)
    {
        while (!peer.IsClosed && !peer.IsMuted && peer.Inbox.TryPeek(out Packet? packet))
        {
            if (peer.Player == null && _room.IsMuted(packet))
            {
                peer.Mute(Line.Now + 0.1);
                return;
            }
            peer.Inbox.Dequeue();
            _room.Handle(peer, packet);
            PacketPool.RecoveryPacket(packet);
        }
    }

    private void EndBroken()
    {
        foreach (Peer peer in _peers)
        {
            if (peer.IsClosed || peer.FindFault() is not { } fault) continue;
            // Of strangers nobody needs to hear.
            if (fault.Length > 0 && !peer.IsStranger && peer.Player is { } player) peer.Tell($"{player.Name} is cut: {fault}");
            peer.Close();
        }
        if (_peers.RemoveAll(static peer => peer.IsClosed) == 0) return;
        for (int i = _streams.Count - 1; i >= 0; i--)
        {
            if (_streams.GetAt(i).Value.IsClosed) _streams.RemoveAt(i);
        }
        foreach (((ulong, uint) key, UdpPeer peer) in _conversations)
        {
            if (peer.IsClosed) _conversations.Remove(key);
        }
    }

    private void Do(string[] words)
    {
        switch (words)
        {
            case ["loss", var percent] when TryRead(percent, 100, out int loss): _line.Loss = loss; break;
            case ["mangle", var percent] when TryRead(percent, 100, out int mangled): _line.Mangled = mangled; break;
            case ["delay", var always, var more] when TryRead(always, 60_000, out int delay) && TryRead(more, 60_000, out int jitter):
                (_line.Delay, _line.Jitter) = (delay, jitter);
                break;
            case ["split"]: _line.IsSplit = true; break;
            case ["cut", .. var name] when _room.FindByName(string.Join(' ', name)) is { } player:
                player.Room?.Close();
                player.Fight?.Close();
                break;
            case ["mute", .. var name, var seconds] when TryRead(seconds, 3600, out int time) && _room.FindByName(string.Join(' ', name)) is { } player:
                player.MutedUntil = Line.Now + time;
                player.Room?.Mute(player.MutedUntil);
                player.Fight?.Mute(player.MutedUntil);
                break;
            case ["memory"]: Console.WriteLine($"memory {GC.GetTotalMemory(forceFullCollection: true)}"); return;
            case ["quit"]: _quits = true; return;
            case []: return;
            default:
                Console.WriteLine($"? {string.Join(' ', words)}: --help lists the commands, and players have to be there");
                return;
        }
        Console.WriteLine($"> {string.Join(' ', words)}");
    }

    private static bool TryRead(string text, int most, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number <= most;
}
