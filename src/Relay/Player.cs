using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Zorva.Relay;

/// <summary>One who has come to play, and keeps his place in the battle until he leaves it.</summary>
internal sealed class Player(string id, string name, int skin)
{
    /// <summary>Clients say something every few seconds. After so many without a word nobody counts on one any more.</summary>
    public const double Silence = 10;

    /// <summary>What he was told last, and over which line: one that broke may have lost it.</summary>
    private (Peer? Line, byte[] Packet) _told = (null, []);

    /// <summary>Only his own client and the relay know it: whoever says it is let into his place.</summary>
    public string Id => id;

    public string Name => name;

    public int Skin { get; set; } = skin;

    /// <summary>The id of his role, from 1.</summary>
    public int Role { get; set; }

    public int Team { get; set; }

    /// <summary>What his game would make of a battle.</summary>
    public int Version { get; set; }

    /// <summary>When the window came in which he plays.</summary>
    public long JoinTime { get; set; }

    /// <summary>His connection to the room, and the one that carries the battle.</summary>
    public Peer? Room, Fight;

    /// <summary>His client has built the battle.</summary>
    public bool IsReady { get; set; }

    /// <summary>Live frames go to him. One that comes back first gets those that he missed.</summary>
    public bool IsLive { get; set; }

    public bool HasLeft { get; set; }

    public double MutedUntil { get; set; }

    /// <summary>When he last said something.</summary>
    public double LastSeen { get; set; } = Line.Now;

    public PlayerState State =>
        HasLeft ? PlayerState.LEFT
        : Line.Now > LastSeen + Silence || Room is not { IsClosed: false } && Fight is not { IsClosed: false } ? PlayerState.LOST
        : PlayerState.HERE;

    /// <summary>Where he may put his replay, if his battle differed from that of others.</summary>
    public string? Replay { get; set; }

    /// <summary>When he may get missed frames again.</summary>
    public double NextMissed { get; set; }

    /// <summary>When he may begin another conversation over UDP.</summary>
    public double NextConversation { get; set; }

    /// <summary>The newest movement that the client sent.</summary>
    public FightAction? Move { get; set; }

    /// <summary>In how many more logic frames <see cref="Move"/> acts.</summary>
    public int MoveFrames { get; set; }

    /// <summary>What else the player does in the next logic frame.</summary>
    public List<FightAction> Actions { get; } = [];

    public FightPlayer Describe(Player to) =>
        new() { playerId = to == this ? id : "", name = name, roleType = Skin, roleIndex = Role, groupIndex = Team, state = State };

    /// <summary>Tells him how it stands with the others, if that has changed. In a battle its own line is the one that holds.</summary>
    public void Tell(byte[] packet)
    {
        Peer? line = Fight is { IsClosed: false } ? Fight : Room;
        if (line is not { IsClosed: false } || line == _told.Line && packet.AsSpan().SequenceEqual(_told.Packet)) return;
        line.Send(packet);
        _told = (line, packet);
    }
}
