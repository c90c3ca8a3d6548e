using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Zorva.Relay;

/// <summary>One who has come to play, and keeps his place in the battle until he leaves it.</summary>
internal sealed class Player(string id, string name, int skin)
{
    /// <summary>Only his own client and the relay know it: whoever says it is let into his place.</summary>
    public string Id => id;

    public string Name => name;

    public int Skin { get; set; } = skin;

    /// <summary>The id of his role, from 1.</summary>
    public int Role { get; set; }

    public int Team { get; set; }

    /// <summary>His connection to the room, and the one that carries the battle.</summary>
    public Peer? Room, Fight;

    /// <summary>His client has built the battle.</summary>
    public bool IsReady { get; set; }

    /// <summary>Live frames go to him. One that comes back first gets those that he missed.</summary>
    public bool IsLive { get; set; }

    public bool HasLeft { get; set; }

    public double MutedUntil { get; set; }

    /// <summary>When he was last seen.</summary>
    public double LastSeen { get; set; } = Line.Now;

    /// <summary>What he does in the next frame.</summary>
    public List<FightAction> Actions { get; } = [];

    public FightPlayer Describe(Player to) =>
        new() { playerId = to == this ? id : "", name = name, roleType = Skin, roleIndex = Role, groupIndex = Team };
}
