namespace com.quorvanel.zorva.protocol.game;

/// <summary>The version of the battle protocol. It must be the same on client and server.</summary>
public enum FightVersion
{
    NUMBER = 20,
}

public enum ResponseCode
{
    OK,
    DUPLICATE,
    ERROR,
}

public enum FightReconnectState
{
    NOTEXISTS = 1,
    FIGHT_CONNECTED,
    FIGHT_RECONNECT,
    ROOM,
}

/// <summary>Whether a player is connected, has lost the connection or has left.</summary>
public enum PlayerState
{
    HERE,
    LOST,
    LEFT,
}

/// <summary>The values of <see cref="TeamPlayerInfo.status"/>.</summary>
public enum JoinStatus
{
    STAYS,
    LEAVES,
}

public enum RoomRefusal
{
    NONE,
    FULL,
    OTHER_VERSION,
    PASSWORD,
    /// <summary>The player has joined again from another client, which replaces this one.</summary>
    REPLACED,
}

public enum RoomType
{
    NORMAL = 1,
    CONTINUE_JOIN,
    TEAM,
}

public enum MatchStep
{
    MATCH = 1,
    READY,
    PRESTART,
    START,
}

public enum SystemCode
{
    SUCCESS,
    SERVER_NOT_EXIST,
    CONFIG_NOT_EXIST,
    INVALID_PARAMETER,
    TEAM_SERVER_ERROR = 101,
    ALREADY_IN_TEAM,
    NOT_IN_TEAM,
    READY_STATUS_FORBID_LEAVE,
    ALREADY_LEAVE_TEAM,
    TEAM_FULL,
    TEAM_MATCH_STATUS,
    TEAM_NOT_EXIST,
    INVITER_CREATE_NEW_TEAM,
    TRY_CANCEL_MATCH,
    ALREADY_MATCH_SUCCESS,
    FORBID_INVITE_SELF,
    NOT_ALL_READY_FORBID_MATCH,
    MOT_MATCH_FORBID_CANCEL,
    WRONG_STATUS,
}
