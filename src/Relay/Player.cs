using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Zorva.Relay;

/// <summary>A player in the lobby or the battle. A disconnected player's slot is reserved for a while, so that they can reconnect.</summary>
internal sealed class Player(string id, string name, int skin)
{
    /// <summary>
    /// A player counts as disconnected after this many seconds without any data. Clients send something every few seconds.
    /// </summary>
    public const double Timeout = 10;

    /// <summary>
    /// The last status update, and the connection over which it was sent. An unchanged update is only sent again if the connection has
    /// changed, because the client may have missed it.
    /// </summary>
    private (Peer? Connection, byte[] Packet) _lastUpdate = (null, []);

    /// <summary>
    /// Identifies the player when the client reconnects. Other players must never learn it, because it would let them take over the slot.
    /// </summary>
    public string Id => id;

    public string Name => name;

    public int Skin { get; set; } = skin;

    /// <summary>The player's slot in this battle, starting at 1. It doesn't determine the character, see <see cref="Skin"/>.</summary>
    public int Role { get; set; }

    public int Team { get; set; }

    /// <summary>
    /// A hash of the client's code and content. Players with different versions can't play together, because they would desync.
    /// </summary>
    public int Version { get; set; }

    /// <summary>
    /// When the player's client instance joined. If the player starts the game again, the newer instance replaces the older one.
    /// </summary>
    public long JoinTime { get; set; }

    /// <summary>The player's connections. Room is for the lobby, Fight for the battle's actions and logic frames.</summary>
    public Peer? Room, Fight;

    /// <summary>Whether the client has finished loading the battle.</summary>
    public bool IsReady { get; set; }

    /// <summary>Whether the player receives each new logic frame. False while a reconnected player is still catching up.</summary>
    public bool IsLive { get; set; }

    public bool HasLeft { get; set; }

    public double MutedUntil { get; set; }

    /// <summary>When the client last sent something.</summary>
    public double LastReceived { get; set; } = Link.Now;

    public bool IsSilent => Link.Now > LastReceived + Timeout;

    public bool IsConnected => Room is { IsClosed: false } || Fight is { IsClosed: false };

    public PlayerState State => HasLeft ? PlayerState.LEFT : IsSilent || !IsConnected ? PlayerState.LOST : PlayerState.HERE;

    /// <summary>The path to which the client can upload its replay after a desync, or null if there was no desync.</summary>
    public string? Replay { get; set; }

    /// <summary>The earliest time at which the next batch of missed logic frames may be sent.</summary>
    public double NextCatchUp { get; set; }

    /// <summary>The earliest time at which the player may open another KCP session.</summary>
    public double NextSession { get; set; }

    /// <summary>The latest movement that the client has sent.</summary>
    public FightAction? Move { get; set; }

    /// <summary>The number of logic frames for which <see cref="Move"/> will still be used.</summary>
    public int MoveFrames { get; set; }

    /// <summary>The player's actions for the next logic frame, apart from movement.</summary>
    public List<FightAction> Actions { get; } = [];

    public FightPlayer Describe(Player to) =>
        new() { playerId = to == this ? id : "", name = name, roleType = Skin, roleIndex = Role, groupIndex = Team, state = State };

    /// <summary>
    /// Sends a status update to the player, unless it is identical to the last one sent over the same connection. Uses the battle's
    /// connection if it is open, otherwise the room's.
    /// </summary>
    public void SendUpdate(byte[] packet)
    {
        Peer? connection = Fight is { IsClosed: false } ? Fight : Room;
        if (connection is not { IsClosed: false } || connection == _lastUpdate.Connection && packet.AsSpan().SequenceEqual(_lastUpdate.Packet)) return;
        connection.Send(packet);
        _lastUpdate = (connection, packet);
    }
}
