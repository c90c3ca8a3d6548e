using System;
using System.Collections.Generic;
using System.Globalization;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Relay;

/// <summary>Gathers players for a battle, and again once it is over.</summary>
internal sealed class Room(RelayOptions options)
{
    public const int Main = 1;
    private const int Join = 1, Changed = 150, Build = 151;
    public const int Differ = 152;

    /// <summary>What a player's own status says.</summary>
    private const int Leaves = 1;

    /// <summary>A player without any connection keeps his place for so many seconds.</summary>
    private const double LongestAbsence = 40;

    private const int FirstConversation = 10000;

    private const int LongestName = 20, LongestId = 64;

    private readonly Random _random = new(options.Seed);
    private readonly HashBook _total = new();
    private List<Player> _players = [];
    private FightInitData? _battle;
    private Fight? _fight;
    private int _battles;

    public double NextFrame => _fight?.NextFrame ?? double.MaxValue;

    public void Handle(Peer peer, Packet packet)
    {
        if (peer.Player is { } known) known.LastSeen = Line.Now;
        if (packet.MainID == Main && packet.SubID == Join && Fight.Read<TeamPlayerInfo>(packet) is { } info) Enter(peer, packet.SeqID, info);
        else if (packet.MainID != (int)LockstepCommand.LOCKSTEP_MAIN || _fight == null) return;
        else if (packet.SubID == (int)LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST) Connect(peer, packet);
        else if (peer.Player is { } player && player.Fight == peer) _fight.Handle(peer, packet);
    }

    /// <summary>Whoever is muted is so on each connection: his first message tells whose it is.</summary>
    public bool IsMuted(Packet packet)
    {
        string? id = packet.MainID == Main ? Fight.Read<TeamPlayerInfo>(packet)?.playerId : Fight.Read<LockstepNetConnectRequest>(packet)?.playerId;
        return Find(id) is { } player && Line.Now < player.MutedUntil;
    }

    /// <summary>Whether a conversation belongs to a place in the battle.</summary>
    public bool Expects(uint conversation) => _fight != null && conversation > FirstConversation && conversation <= FirstConversation + _players.Count;

    public void Turn()
    {
        _fight?.Turn();
        foreach (Player player in _players)
        {
            if (player.Room is { IsClosed: true }) player.Room = null;
            if (player.Fight is { IsClosed: true }) player.Fight = null;
            if (player.Room != null || player.Fight != null) player.LastSeen = Line.Now;
        }
        if (_fight == null)
        {
            if (_players.RemoveAll(player => player.Room == null) > 0) TellAll();
        }
        else if (_players.TrueForAll(player => player.HasLeft || Line.Now > player.LastSeen + LongestAbsence)) End();
    }

    public Player? FindByName(string name) => _players.Find(player => player.Name == name);

    /// <summary>Tells what all battles together came to.</summary>
    public void Close()
    {
        if (_fight != null) End();
        Console.WriteLine(_total.Summary);
    }

    private void Enter(Peer peer, uint request, TeamPlayerInfo info)
    {
        Player? player = Find(info.playerId);
        if (info.status == Leaves)
        {
            if (player != null) Leave(player);
            // The client closes the connection once it knows that this has arrived.
            peer.Send(Peer.Pack(Main, Join, Describe(null), request));
            return;
        }
        if (player == null && _fight == null && _players.Count < options.Players) player = Add(info);
        if (player != null)
        {
            if (player.Room != peer) player.Room?.Close();
            (player.Room, peer.Player) = (peer, player);
        }
        peer.Send(Peer.Pack(Main, Join, Describe(player), request));
        if (player == null) return;
        if (_fight != null) SendBattle(player);
        else
        {
            TellAll();
            if (_players.Count == options.Players) Begin();
        }
    }

    private Player? Add(TeamPlayerInfo info)
    {
        string name = Peer.Clean(info.playerName, LongestName), id = Peer.Clean(info.playerId, LongestId);
        if (id.Length == 0 || id != info.playerId) return null;
        if (name.Length == 0) name = "Guest";
        string free = name;
        for (int n = 2; FindByName(free) != null; n++) free = $"{name} {n}";
        var player = new Player(id, free, info.roleId);
        _players.Add(player);
        Console.WriteLine($"{free} comes");
        return player;
    }

    private void Leave(Player player)
    {
        if (!player.HasLeft) Console.WriteLine($"{player.Name} leaves");
        player.HasLeft = true;
        player.IsLive = false;
        player.Room = null;
        player.Fight?.Close();
    }

    private void Connect(Peer peer, Packet packet)
    {
        if (Fight.Read<LockstepNetConnectRequest>(packet) is not { } request) return;
        Player? player = Find(request.playerId);
        if (player != null)
        {
            if (player.Fight != peer) player.Fight?.Close();
            (player.Fight, peer.Player, player.IsLive) = (peer, player, false);
        }
        peer.Send(Peer.Pack((int)LockstepCommand.LOCKSTEP_MAIN, packet.SubID, new LockstepNetConnectResponse { succ = player != null }, packet.SeqID));
    }

    private void Begin()
    {
        _battle = new FightInitData
        {
            fightId = string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyyMMddHHmmss}-{++_battles}"),
            matchId = options.Match,
            seed = _random.Next(1, int.MaxValue),
            aiNumber = options.Bots,
        };
        for (int i = 0; i < _players.Count; i++)
        {
            _players[i].Role = i + 1;
            _players[i].Team = options.Teams > 0 ? i % options.Teams : i;
        }
        _fight = new Fight(_players, options.Rate);
        foreach (Player player in _players) SendBattle(player);
    }

    private void SendBattle(Player player)
    {
        _battle!.players.Clear();
        foreach (Player other in _players) _battle.players.Add(other.Describe(player));
        player.Room?.Send(Peer.Pack(Main, Build, _battle));
    }

    private void End()
    {
        Console.WriteLine($"the battle ends after {_fight!.FrameCount} frames: {_fight.Hashes.Summary}");
        _total.Add(_fight.Hashes);
        foreach (Player player in _players)
        {
            player.Room?.Close();
            player.Fight?.Close();
        }
        (_fight, _battle, _players) = (null, null, []);
    }

    private void TellAll()
    {
        foreach (Player player in _players) player.Room?.Send(Peer.Pack(Main, Changed, Describe(player)));
    }

    private RoomInitData Describe(Player? to)
    {
        var data = new RoomInitData
        {
            matchId = options.Match,
            step = _fight == null ? MatchStep.MATCH : MatchStep.START,
            type = RoomType.TEAM,
            aiNumber = options.Bots,
            fightId = _battle?.fightId ?? "",
        };
        if (to == null) return data;
        foreach (Player player in _players) data.players.Add(player.Describe(to));
        return data;
    }

    private Player? Find(string? id) => string.IsNullOrEmpty(id) ? null : _players.Find(player => player.Id == id && !player.HasLeft);
}
