using System.Collections.Generic;

namespace com.quorvanel.zorva.protocol.game;

public sealed class FightAction : ProtocolMessage
{
    [Tag(1)] public ActionType type { get; set; }
    [Tag(2)] public List<int> @params { get; } = [];
}

/// <summary>A player's actions in one logic frame.</summary>
public sealed class FightPlayerAction : ProtocolMessage
{
    /// <summary>The id of the player's role.</summary>
    [Tag(1)] public int roleIndex { get; set; }
    [Tag(2)] public List<FightAction> actions { get; } = [];
}

/// <summary>A logic frame that the client has missed and requested.</summary>
public sealed class FightLockStep : ProtocolMessage
{
    [Tag(1)] public int step { get; set; }
    [Tag(2)] public List<FightPlayerAction> playerActions { get; } = [];
}

/// <summary>The player's input, sent at most once per logic frame.</summary>
public sealed class LockstepLockStepActionNotify : ProtocolMessage
{
    [Tag(1)] public int step { get; set; }
    [Tag(2)] public List<FightAction> actions { get; } = [];
    /// <summary>
    /// Hash of the simulation's state after the previous logic frame, sent every 100 frames to let the server detect desyncs.
    /// </summary>
    [Tag(3, optional: true)] public int hash { get; set; }
}

/// <summary>Requests missed logic frames.</summary>
public sealed class LockstepGetLockStepNotify : ProtocolMessage
{
    /// <summary>The number of the first logic frame that the client hasn't received.</summary>
    [Tag(1)] public int nextStep { get; set; }
}

/// <summary>Starts the next logic frame. Contains the actions of all players, and is the same for every client.</summary>
public sealed class LockstepLockStepUpdatePush : ProtocolMessage
{
    [Tag(1)] public int step { get; set; }
    [Tag(2)] public List<FightPlayerAction> playerActions { get; } = [];
}

/// <summary>A batch of missed logic frames.</summary>
public sealed class LockstepSendLockStepPush : ProtocolMessage
{
    /// <summary>Whether this is the last batch of missed logic frames.</summary>
    [Tag(1)] public bool finish { get; set; }
    /// <summary>The server's current logic frame.</summary>
    [Tag(2)] public int currentStep { get; set; }
    [Tag(3)] public List<FightLockStep> datas { get; } = [];
}
