namespace com.quorvanel.zorva.protocol.game;

/// <summary>The main id of all battle messages.</summary>
public enum LockstepCommand
{
    LOCKSTEP_MAIN = 3,
}

/// <summary>The sub ids of battle messages. Ids from 150 on belong to pushes, the server's messages that aren't matched to a request.</summary>
public enum LockstepSubCommand
{
    LOCKSTEP_SUB_LOCK_STEP_ACTION_NOTIFY = 1,
    LOCKSTEP_SUB_GET_LOCK_STEP_NOTIFY = 2,
    LOCKSTEP_SUB_NET_CONNECT_REQUEST = 3,
    LOCKSTEP_SUB_INITED_FIGHT_REQUEST = 4,
    LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH = 150,
    LOCKSTEP_SUB_SEND_LOCK_STEP_PUSH = 151,
    LOCKSTEP_SUB_TRAILER_START_PUSH = 152,
    LOCKSTEP_SUB_COUNTDOWN_START_PUSH = 153,
    LOCKSTEP_SUB_COUNTDOWN_STEP_UPDATE_PUSH = 154,
    LOCKSTEP_SUB_START_FIGHT_PUSH = 155,
}
