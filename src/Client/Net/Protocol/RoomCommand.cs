namespace com.quorvanel.zorva.protocol.game;

/// <summary>The main id of all messages between players and the lobby of a fight server.</summary>
public enum RoomCommand
{
    ROOM_MAIN = 1,
}

/// <summary>The sub ids of lobby messages. Ids from 150 on belong to pushes, which the server sends without a request.</summary>
public enum RoomSubCommand
{
    /// <summary>A <see cref="TeamPlayerInfo"/> with which a player joins, stays or leaves. The response is a <see cref="RoomInitData"/>.</summary>
    JOIN = 1,
    /// <summary>A <see cref="RoomInitData"/>, sent when the players or their states have changed.</summary>
    CHANGED = 150,
    /// <summary>A <see cref="FightInitData"/>, with which a player's battle starts.</summary>
    FIGHT = 151,
    /// <summary>A <see cref="FightInconsistentInfo"/>.</summary>
    DESYNC = 152,
}
