using System.Collections.Generic;

namespace com.quorvanel.zorva.protocol.game;

public sealed class FightPlayer : ProtocolMessage
{
    [Tag(1)] public string? playerId { get; set; }
    [Tag(2)] public string? name { get; set; }
    [Tag(3)] public int roleType { get; set; }
    [Tag(4)] public int roleIndex { get; set; }
    [Tag(5, optional: true)] public int groupIndex { get; set; }
    [Tag(6, optional: true)] public string teamId { get; set; } = "";
    [Tag(7, optional: true)] public PlayerState state { get; set; }
}

/// <summary>Everything that clients need to create the same battle.</summary>
public sealed class FightInitData : ProtocolMessage
{
    [Tag(1)] public string? fightId { get; set; }
    [Tag(2)] public int matchId { get; set; }
    [Tag(3)] public long seed { get; set; }
    [Tag(4)] public int aiNumber { get; set; }
    [Tag(5)] public List<FightPlayer> players { get; } = [];
}

/// <summary>The state of the room, including its players.</summary>
public sealed class RoomInitData : ProtocolMessage
{
    [Tag(1)] public int matchId { get; set; }
    [Tag(2)] public MatchStep step { get; set; }
    [Tag(3)] public RoomType type { get; set; }
    [Tag(4)] public List<FightPlayer> players { get; } = [];
    [Tag(5)] public long seed { get; set; }
    [Tag(6)] public int aiNumber { get; set; }
    [Tag(7, optional: true)] public long startTime { get; set; }
    /// <summary>The seconds left until the battle starts. Set once everyone has joined.</summary>
    [Tag(8, optional: true)] public int durationTime { get; set; }
    [Tag(9, optional: true)] public string fightId { get; set; } = "";
    /// <summary>Why the player can't join, or NONE if the player has joined.</summary>
    [Tag(10, optional: true)] public RoomRefusal refusal { get; set; }
    /// <summary>The name of a player who couldn't join, because the recipient's game has a different version.</summary>
    [Tag(11, optional: true)] public string refusedPlayer { get; set; } = "";
}

/// <summary>Reports a desync, and lists the roles of the clients whose state differs.</summary>
public sealed class FightInconsistentInfo : ProtocolMessage
{
    [Tag(1)] public List<int> roleIndexes { get; } = [];
    /// <summary>The URL path on the server for uploading the player's replay. Each path can only be used for one upload.</summary>
    [Tag(2, optional: true)] public string replay { get; set; } = "";
}

public sealed class ZoneInfo : ProtocolMessage
{
    [Tag(1)] public string? zoneId { get; set; }
    [Tag(2)] public string? zoneName { get; set; }
}

public sealed class PlayerInfo : ProtocolMessage
{
    [Tag(1)] public string? playerId { get; set; }
    [Tag(2)] public string? playerName { get; set; }
}

public sealed class TeamPlayerInfo : ProtocolMessage
{
    [Tag(1)] public string? playerId { get; set; }
    [Tag(2)] public string? playerName { get; set; }
    [Tag(3)] public int roleId { get; set; }
    [Tag(4)] public int status { get; set; }
    /// <summary>Identifies the client's code and content. Clients with different versions would desync.</summary>
    [Tag(5, optional: true)] public int version { get; set; }
    [Tag(6, optional: true)] public string password { get; set; } = "";
    /// <summary>When this client instance joined. A player's newest instance replaces older ones.</summary>
    [Tag(7, optional: true)] public long joinTime { get; set; }
}

public sealed class FriendInfo : ProtocolMessage
{
    [Tag(1)] public string? playerId { get; set; }
    [Tag(2)] public string? playerName { get; set; }
}
