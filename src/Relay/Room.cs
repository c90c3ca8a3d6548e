using System;
using System.Collections.Generic;
using System.Globalization;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Relay;

/// <summary>The lobby, in which players wait for the next battle. They can enter it even while a battle is running.</summary>
internal sealed class Room(RelayOptions options, Uploads uploads)
{
    /// <summary>Seconds for which a disconnected player's slot is reserved.</summary>
    private const double MaxAbsence = 40;

    /// <summary>
    /// Maximum length of a battle in logic frames (15 minutes) if other players are waiting for the next one. Without this limit, a single
    /// player could keep a battle running forever.
    /// </summary>
    private const int MaxBattle = 13_500;

    private const int MaxName = 20, MaxId = 64;

    private readonly Random _random = new(options.Seed);
    private readonly Password _password = new(options.Password, options.IsPasswordGenerated);
    private readonly StateHashes _total = new();
    private readonly List<Player> _waiting = [];

    /// <summary>When the next battle starts, or <see cref="double.MaxValue"/> while players are missing or a battle is running.</summary>
    private double _begin = double.MaxValue;

    /// <summary>When the players get the next status update.</summary>
    private double _nextUpdate;

    /// <summary>The last player who couldn't join because of the game's version, until that player joins or a battle starts.</summary>
    private (string? Id, string Name, int Version)? _refused;

    private FightInitData? _battle;
    private Fight? _fight;
    private int _battles;

    public double NextFrameTime => _fight?.NextFrameTime ?? double.MaxValue;

    public void Handle(Peer peer, Packet packet)
    {
        // Players can only join over TCP: wrong passwords are counted per address, and the address of a UDP datagram may be spoofed.
        if ((packet.MainID, packet.SubID) == ((int)RoomCommand.ROOM_MAIN, (int)RoomSubCommand.JOIN) && peer.IsStream && Fight.Read<TeamPlayerInfo>(packet) is { } info) HandleJoin(peer, packet.SeqID, info);
        else if (packet.MainID != (int)LockstepCommand.LOCKSTEP_MAIN) return;
        else if (packet.SubID == (int)LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST) HandleConnect(peer, packet);
        else if (peer.Player is { } player && player.Fight == peer) _fight?.Handle(peer, packet);
        if (peer.Player is { } sender) sender.LastReceived = Link.Now;
    }

    /// <summary>Returns whether to ignore a new connection because a network outage is being simulated for its player.</summary>
    /// <param name="packet">The connection's first packet.</param>
    public bool IsMuted(Packet packet)
    {
        string? id = packet.MainID == (int)RoomCommand.ROOM_MAIN ? Fight.Read<TeamPlayerInfo>(packet)?.playerId : Fight.Read<LockstepNetConnectRequest>(packet)?.playerId;
        return Find(other => other.Id == id) is { } player && Link.Now < player.MutedUntil;
    }

    /// <summary>
    /// Returns whether this packet comes from a player who may open a KCP session. Each player can only open ten sessions per second.
    /// Sessions are expensive, and without this limit, a malicious client could open one with every datagram.
    /// </summary>
    public bool MayOpenSession(byte[] body)
    {
        if (Fight.Read<LockstepNetConnectRequest>(body, body.Length) is not { } request) return false;
        Player? player = FindFighter(fighter => fighter.Id == request.playerId && !IsReplaced(fighter, request.joinTime));
        if (player == null || Link.Now < player.NextSession) return false;
        player.NextSession = Link.Now + 0.1;
        return true;
    }

    public void Update()
    {
        _fight?.Update();
        if (Link.Now >= _nextUpdate) UpdatePlayers();
    }

    public Player? FindByName(string name) => Find(player => player.Name == name);

    /// <summary>Ends the current battle, if there is one, and prints the desync statistics of all battles.</summary>
    public void Close()
    {
        if (_fight != null) End();
        Console.WriteLine(_total.Summary);
    }

    /// <summary>
    /// Ends a battle that is abandoned, or that has run too long while others are waiting. Starts the next one when everyone has joined, and
    /// sends the current status to all players.
    /// </summary>
    private void UpdatePlayers()
    {
        _nextUpdate = Link.Now + 0.25;
        bool isStale = _waiting.Count > 0 && _fight?.FrameCount > MaxBattle;
        if (_fight != null && (isStale || _fight.Players.TrueForAll(player => player.HasLeft || IsGone(player)))) End();
        _waiting.RemoveAll(static player => Link.Now > player.LastReceived + MaxAbsence);

        bool areAllHere = _fight == null && _waiting.Count == options.Players && _waiting.TrueForAll(static player => player.State == PlayerState.HERE);
        _begin = areAllHere ? Math.Min(_begin, Link.Now + options.Wait) : double.MaxValue;
        if (Link.Now >= _begin) Begin();

        foreach (Player player in _waiting) player.SendUpdate(Peer.Pack(RoomSubCommand.CHANGED, Describe(player)));
        foreach (Player player in _fight?.Players ?? []) player.SendUpdate(Peer.Pack(RoomSubCommand.CHANGED, Describe(player)));
    }

    /// <summary>
    /// Returns whether to stop waiting for a player of the current battle to return. If others are waiting for the next battle, that is
    /// soon. Otherwise, players keep their slots as long as they are connected, even if a debugger has stopped their client.
    /// </summary>
    private bool IsGone(Player player) => _waiting.Count > 0 ? player.IsSilent : !player.IsConnected && Link.Now > player.LastReceived + MaxAbsence;

    private void HandleJoin(Peer peer, uint request, TeamPlayerInfo info)
    {
        // A connection can't switch to another player.
        if (peer.Player is { } own && own.Id != info.playerId) return;
        _nextUpdate = 0;
        Player? player = Find(other => other.Id == info.playerId);
        bool isReplaced = player != null && IsReplaced(player, info.joinTime);
        if (info.status == (int)JoinStatus.LEAVES)
        {
            if (player != null && !isReplaced) Leave(peer, player);
            // The client waits for this response before it closes the connection.
            peer.Send(Peer.Pack(RoomSubCommand.JOIN, Describe(null), request));
            return;
        }
        var refusal = RoomRefusal.NONE;
        if (isReplaced) refusal = RoomRefusal.REPLACED;
        else if (player == null && !_password.Accepts(peer, info.password)) refusal = RoomRefusal.PASSWORD;
        else if (Find(other => other != player && other.State == PlayerState.HERE && other.Version != info.version) is { } different)
        {
            refusal = RoomRefusal.OTHER_VERSION;
            string name = player?.Name ?? NameOf(info);
            _refused = (info.playerId, name, info.version);
            peer.Log($"{name} couldn't join: {different.Name} has a different version of the game. Everybody needs the same mods. Run \"git pull --rebase --autostash\" on each machine.");
        }
        else if (player == null)
        {
            // If the lobby is full, free the slots of disconnected players.
            if (_waiting.Count == options.Players) _waiting.RemoveAll(static other => other.State == PlayerState.LOST);
            if (_waiting.Count < options.Players) player = Add(peer, info);
            else
            {
                refusal = RoomRefusal.FULL;
                peer.Log($"{NameOf(info)} couldn't join: the next battle is already full");
            }
        }
        if (player == null || refusal != RoomRefusal.NONE)
        {
            RoomInitData answer = Describe(null);
            answer.refusal = refusal;
            peer.Send(Peer.Pack(RoomSubCommand.JOIN, answer, request));
            return;
        }
        // Clients repeat this request every few seconds, so the player may already be using this connection.
        bool isNew = player.Room != peer;
        if (info.joinTime != player.JoinTime)
        {
            SendReplaced(player.Room);
            SendReplaced(player.Fight);
            player.Fight = null;
        }
        else if (isNew) player.Room?.Close();
        (player.Room, peer.Player, player.Version, player.JoinTime) = (peer, player, info.version, info.joinTime);
        if (_refused?.Id == player.Id) _refused = null;
        bool waits = _waiting.Contains(player);
        if (waits) player.Skin = info.roleId;
        peer.Send(Peer.Pack(RoomSubCommand.JOIN, Describe(player), request));
        if (isNew && !waits) SendBattle(player);
    }

    private Player? Add(Peer peer, TeamPlayerInfo info)
    {
        string name = NameOf(info), id = Peer.Clean(info.playerId, MaxId);
        if (id.Length == 0 || id != info.playerId) return null;
        string free = name;
        for (int n = 2; FindByName(free) != null; n++) free = $"{name} {n}";
        var player = new Player(id, free, info.roleId);
        _waiting.Add(player);
        peer.Log($"{free} joined");
        return player;
    }

    private static string NameOf(TeamPlayerInfo info) => Peer.Clean(info.playerName, MaxName) is { Length: > 0 } name ? name : "Guest";

    private void Leave(Peer peer, Player player)
    {
        if (!player.HasLeft) peer.Log($"{player.Name} left");
        player.HasLeft = true;
        player.IsLive = false;
        player.Room = null;
        player.Fight?.Close();
        _waiting.Remove(player);
    }

    private void HandleConnect(Peer peer, Packet packet)
    {
        if (Fight.Read<LockstepNetConnectRequest>(packet) is not { } request || peer.Player is { } own && own.Id != request.playerId) return;
        Player? player = FindFighter(fighter => fighter.Id == request.playerId);
        if (player != null)
        {
            if (IsReplaced(player, request.joinTime))
            {
                SendReplaced(peer);
                return;
            }
            if (player.Fight != peer) player.Fight?.Close();
            (player.Fight, peer.Player, player.IsLive) = (peer, player, false);
        }
        peer.Send(Peer.Pack(LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST, new LockstepNetConnectResponse { succ = player != null }, packet.SeqID));
    }

    /// <summary>
    /// Returns whether a client instance is outdated because the player has joined from a newer one that is still connected.
    /// </summary>
    /// <param name="joinTime">When the client instance in question joined.</param>
    private static bool IsReplaced(Player player, long joinTime) => joinTime < player.JoinTime && player.State == PlayerState.HERE;

    /// <summary>
    /// Tells a player's older client instance that a newer one has replaced it. The older instance is disconnected a few seconds later.
    /// </summary>
    private void SendReplaced(Peer? peer)
    {
        RoomInitData news = Describe(null);
        news.refusal = RoomRefusal.REPLACED;
        peer?.Send(Peer.Pack(RoomSubCommand.CHANGED, news));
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
        (_begin, _refused) = (double.MaxValue, null);
        foreach (Player player in _fight.Players) SendBattle(player);
    }

    private void SendBattle(Player player)
    {
        _battle!.players.Clear();
        foreach (Player other in _fight!.Players) _battle.players.Add(other.Describe(player));
        player.Room?.Send(Peer.Pack(RoomSubCommand.FIGHT, _battle));
    }

    private void End()
    {
        Console.WriteLine($"the battle ended after {_fight!.FrameCount} logic frames: {_fight.Hashes.Summary}");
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
            durationTime = _begin < double.MaxValue ? (int)Math.Ceiling(_begin - Link.Now) : 0,
        };
        if (to == null) return data;
        if (_refused is { } refused && refused.Version != to.Version) data.refusedPlayer = refused.Name;
        foreach (Player player in _waiting.Contains(to) ? _waiting : _fight!.Players) data.players.Add(player.Describe(to));
        return data;
    }

    private Player? Find(Predicate<Player> match) => FindFighter(match) ?? _waiting.Find(match);

    private Player? FindFighter(Predicate<Player> match) => _fight?.Players.Find(player => !player.HasLeft && match(player));
}
