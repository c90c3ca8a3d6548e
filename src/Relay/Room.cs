using System;
using System.Collections.Generic;
using System.Globalization;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Relay;

/// <summary>Gathers players for a battle. Whoever comes while one is on waits for the next.</summary>
internal sealed class Room(RelayOptions options, Uploads uploads)
{
    public const int Main = 1;
    private const int Join = 1, Changed = 150, Build = 151;
    public const int Differ = 152;

    /// <summary>What a player's own status says.</summary>
    private const int Leaves = 1;

    /// <summary>A player without any connection keeps his place for so many seconds.</summary>
    private const double LongestAbsence = 40;

    /// <summary>In frames, a quarter of an hour: who waits for the next battle waits no longer for one that somebody doesn't let end.</summary>
    private const int LongestBattle = 13_500;

    private const int LongestName = 20, LongestId = 64;

    private readonly Random _random = new(options.Seed);
    private readonly Password _password = new(options.Password, options.IsPasswordMadeUp);
    private readonly HashBook _total = new();
    private readonly List<Player> _waiting = [];

    /// <summary>When the battle begins, and when the room next looks after its players.</summary>
    private double _begin = double.MaxValue, _nextLook;

    private FightInitData? _battle;
    private Fight? _fight;
    private int _battles;

    public double NextFrame => _fight?.NextFrame ?? double.MaxValue;

    public void Handle(Peer peer, Packet packet)
    {
        // Wrong passwords count by address, and a datagram's may be forged.
        if (packet.MainID == Main && packet.SubID == Join && peer.IsStream && Fight.Read<TeamPlayerInfo>(packet) is { } info) Enter(peer, packet.SeqID, info);
        else if (packet.MainID != (int)LockstepCommand.LOCKSTEP_MAIN) return;
        else if (packet.SubID == (int)LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST) Connect(peer, packet);
        else if (peer.Player is { } player && player.Fight == peer) _fight?.Handle(peer, packet);
        if (peer.Player is { } heard) heard.LastSeen = Line.Now;
    }

    /// <summary>Whoever is muted is so on each connection: his first message tells whose it is.</summary>
    public bool IsMuted(Packet packet)
    {
        string? id = packet.MainID == Main ? Fight.Read<TeamPlayerInfo>(packet)?.playerId : Fight.Read<LockstepNetConnectRequest>(packet)?.playerId;
        return Find(other => other.Id == id) is { } player && Line.Now < player.MutedUntil;
    }

    /// <summary>
    /// Whether a conversation over UDP may begin with this packet: it is that of a player, in the window in which he plays. One
    /// who means harm begins another with each datagram, and to begin one is work.
    /// </summary>
    public bool LetsBegin(byte[] body)
    {
        if (Fight.Read<LockstepNetConnectRequest>(body, body.Length) is not { } request) return false;
        Player? player = FindFighter(fighter => fighter.Id == request.playerId && !IsReplaced(fighter, request.joinTime));
        if (player == null || Line.Now < player.NextConversation) return false;
        player.NextConversation = Line.Now + 0.1;
        return true;
    }

    public void Turn()
    {
        _fight?.Turn();
        if (Line.Now >= _nextLook) LookAfterPlayers();
    }

    public Player? FindByName(string name) => Find(player => player.Name == name);

    /// <summary>Tells what all battles together came to.</summary>
    public void Close()
    {
        if (_fight != null) End();
        Console.WriteLine(_total.Summary);
    }

    /// <summary>Ends what nobody comes back to, begins a battle once all are there, and tells everybody how it stands.</summary>
    private void LookAfterPlayers()
    {
        _nextLook = Line.Now + 0.25;
        // Whoever waits for the next battle doesn't wait for those who are missing in this one.
        double patience = _waiting.Count > 0 ? Player.Silence : LongestAbsence;
        bool isStale = _waiting.Count > 0 && _fight?.FrameCount > LongestBattle;
        if (_fight != null && (isStale || _fight.Players.TrueForAll(player => player.HasLeft || Line.Now > player.LastSeen + patience))) End();
        _waiting.RemoveAll(static player => Line.Now > player.LastSeen + LongestAbsence);

        bool areAllHere = _fight == null && _waiting.Count == options.Players && _waiting.TrueForAll(static player => player.State == PlayerState.HERE);
        _begin = areAllHere ? Math.Min(_begin, Line.Now + options.Wait) : double.MaxValue;
        if (Line.Now >= _begin) Begin();

        foreach (Player player in _waiting) player.Tell(Peer.Pack(Main, Changed, Describe(player)));
        foreach (Player player in _fight?.Players ?? []) player.Tell(Peer.Pack(Main, Changed, Describe(player)));
    }

    private void Enter(Peer peer, uint request, TeamPlayerInfo info)
    {
        // One connection is one player.
        if (peer.Player is { } own && own.Id != info.playerId) return;
        _nextLook = 0;
        Player? player = Find(other => other.Id == info.playerId);
        bool isReplaced = player != null && IsReplaced(player, info.joinTime);
        if (info.status == Leaves)
        {
            if (player != null && !isReplaced) Leave(peer, player);
            // The client closes the connection once it knows that this has arrived.
            peer.Send(Peer.Pack(Main, Join, Describe(null), request));
            return;
        }
        var refusal = RoomRefusal.NONE;
        if (isReplaced) refusal = RoomRefusal.REPLACED;
        else if (player == null && !_password.IsKnownTo(peer, info.password)) refusal = RoomRefusal.PASSWORD;
        else if (Find(other => other != player && other.State == PlayerState.HERE && other.Version != info.version) != null) refusal = RoomRefusal.OTHER_VERSION;
        else if (player == null)
        {
            // Whoever is missing makes room.
            if (_waiting.Count == options.Players) _waiting.RemoveAll(static other => other.State == PlayerState.LOST);
            if (_waiting.Count == options.Players) refusal = RoomRefusal.FULL;
            else player = Add(peer, info);
        }
        if (player == null || refusal != RoomRefusal.NONE)
        {
            RoomInitData answer = Describe(null);
            answer.refusal = refusal;
            peer.Send(Peer.Pack(Main, Join, answer, request));
            return;
        }
        // Whoever is there says so every few seconds.
        bool isNew = player.Room != peer;
        if (info.joinTime != player.JoinTime)
        {
            SendAway(player.Room);
            SendAway(player.Fight);
            player.Fight = null;
        }
        else if (isNew) player.Room?.Close();
        (player.Room, peer.Player, player.Version, player.JoinTime) = (peer, player, info.version, info.joinTime);
        bool waits = _waiting.Contains(player);
        if (waits) player.Skin = info.roleId;
        peer.Send(Peer.Pack(Main, Join, Describe(player), request));
        if (isNew && !waits) SendBattle(player);
    }

    private Player? Add(Peer peer, TeamPlayerInfo info)
    {
        string name = Peer.Clean(info.playerName, LongestName), id = Peer.Clean(info.playerId, LongestId);
        if (id.Length == 0 || id != info.playerId) return null;
        if (name.Length == 0) name = "Guest";
        string free = name;
        for (int n = 2; FindByName(free) != null; n++) free = $"{name} {n}";
        var player = new Player(id, free, info.roleId);
        _waiting.Add(player);
        peer.Tell($"{free} comes");
        return player;
    }

    private void Leave(Peer peer, Player player)
    {
        if (!player.HasLeft) peer.Tell($"{player.Name} leaves");
        player.HasLeft = true;
        player.IsLive = false;
        player.Room = null;
        player.Fight?.Close();
        _waiting.Remove(player);
    }

    private void Connect(Peer peer, Packet packet)
    {
        if (Fight.Read<LockstepNetConnectRequest>(packet) is not { } request || peer.Player is { } own && own.Id != request.playerId) return;
        Player? player = FindFighter(fighter => fighter.Id == request.playerId);
        if (player != null)
        {
            if (IsReplaced(player, request.joinTime))
            {
                SendAway(peer);
                return;
            }
            if (player.Fight != peer) player.Fight?.Close();
            (player.Fight, peer.Player, player.IsLive) = (peer, player, false);
        }
        peer.Send(Peer.Pack((int)LockstepCommand.LOCKSTEP_MAIN, packet.SubID, new LockstepNetConnectResponse { succ = player != null }, packet.SeqID));
    }

    /// <summary>Whether the player has come in a newer window, and is there.</summary>
    private static bool IsReplaced(Player player, long joinTime) => joinTime < player.JoinTime && player.State == PlayerState.HERE;

    /// <summary>Tells an older window of a player why it has no place any more. Its connection ends as that of a stranger.</summary>
    private void SendAway(Peer? peer)
    {
        RoomInitData news = Describe(null);
        news.refusal = RoomRefusal.REPLACED;
        peer?.Send(Peer.Pack(Main, Changed, news));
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
        for (int i = 0; i < _waiting.Count; i++)
        {
            _waiting[i].Role = i + 1;
            _waiting[i].Team = options.Teams > 0 ? i % options.Teams : i;
        }
        _fight = new Fight([.. _waiting], options.Rate, uploads);
        _waiting.Clear();
        _begin = double.MaxValue;
        foreach (Player player in _fight.Players) SendBattle(player);
    }

    private void SendBattle(Player player)
    {
        _battle!.players.Clear();
        foreach (Player other in _fight!.Players) _battle.players.Add(other.Describe(player));
        player.Room?.Send(Peer.Pack(Main, Build, _battle));
    }

    private void End()
    {
        Console.WriteLine($"the battle ends after {_fight!.FrameCount} frames: {_fight.Hashes.Summary}");
        _total.Add(_fight.Hashes);
        foreach (Player player in _fight.Players)
        {
            player.Room?.Close();
            player.Fight?.Close();
        }
        (_fight, _battle) = (null, null);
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
            durationTime = _begin < double.MaxValue ? (int)Math.Ceiling(_begin - Line.Now) : 0,
        };
        if (to == null) return data;
        foreach (Player player in _waiting.Contains(to) ? _waiting : _fight!.Players) data.players.Add(player.Describe(to));
        return data;
    }

    private Player? Find(Predicate<Player> match) => FindFighter(match) ?? _waiting.Find(match);

    private Player? FindFighter(Predicate<Player> match) => _fight?.Players.Find(player => !player.HasLeft && match(player));
}
