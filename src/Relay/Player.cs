using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Zorva.Relay;

/// <summary>A player in the room or the battle. Players keep their slot while disconnected, until they leave or time out.</summary>
internal sealed class Player(string id, string name, int skin)
{
    /// <summary>Clients send something every few seconds. After this many seconds of silence a player counts as lost.</summary>
    public const double Timeout = 10;

    /// <summary>The last status update, and its connection. After a reconnect, the update is repeated, because it may have been lost.</summary>
    private (Peer? Connection, byte[] Packet) _lastUpdate = (null, []);

    /// <summary>A secret between the player's client and the relay: whoever sends this id takes over that slot.</summary>
    public string Id => id;

    public string Name => name;

    public int Skin { get; set; } = skin;

    /// <summary>The id of the player's role, starting at 1.</summary>
    public int Role { get; set; }

    public int Team { get; set; }

    /// <summary>Identifies the client's code and content. Players with different versions would desync.</summary>
    public int Version { get; set; }

    /// <summary>When the player's client instance joined. A newer instance replaces an older one.</summary>
    public long JoinTime { get; set; }

    /// <summary>The player's connections: one to the room, and one for the battle's actions and logic frames.</summary>
    public Peer? Room, Fight;

    /// <summary>Whether the client has finished loading the battle.</summary>
    public bool IsReady { get; set; }

    /// <summary>Whether the player receives live logic frames. A reconnecting player first gets the missed ones.</summary>
    public bool IsLive { get; set; }

    public bool HasLeft { get; set; }

    public double MutedUntil { get; set; }

    /// <summary>When the client last sent something.</summary>
    public double LastReceived { get; set; } = Link.Now;

    public PlayerState State =>
        HasLeft ? PlayerState.LEFT
        : Link.Now > LastReceived + Timeout || Room is not { IsClosed: false } && Fight is not { IsClosed: false } ? PlayerState.LOST
        : PlayerState.HERE;

    /// <summary>The upload path for the player's replay, after a desync.</summary>
    public string? Replay { get; set; }

    /// <summary>The earliest time for the next batch of missed logic frames.</summary>
    public double NextCatchUp { get; set; }

    /// <summary>The earliest time at which the player may open another KCP session.</summary>
    public double NextSession { get; set; }

    /// <summary>The newest movement that the client sent.</summary>
    public FightAction? Move { get; set; }

    /// <summary>Number of logic frames to which <see cref="Move"/> will still be added.</summary>
    public int MoveFrames { get; set; }

    /// <summary>The player's actions for the next logic frame, apart from movement.</summary>
    public List<FightAction> Actions { get; } = [];

    public FightPlayer Describe(Player to) =>
        new() { playerId = to == this ? id : "", name = name, roleType = Skin, roleIndex = Role, groupIndex = Team, state = State };

    /// <summary>Sends the player the status of everyone, if it has changed. Prefers the battle's connection.</summary>
    public void SendUpdate(byte[] packet)
    {
        Peer? connection = Fight is { IsClosed: false } ? Fight : Room;
        if (connection is not { IsClosed: false } || connection == _lastUpdate.Connection && packet.AsSpan().SequenceEqual(_lastUpdate.Packet)) return;
        connection.Send(packet);
        _lastUpdate = (connection, packet);
    }
}
