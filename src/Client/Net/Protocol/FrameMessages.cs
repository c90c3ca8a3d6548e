using System.Collections.Generic;

namespace com.quorvanel.zorva.protocol.game;

public sealed class FightAction : ProtocolMessage
{
    [Tag(1)] public ActionType type { get; set; }
    [Tag(2)] public List<int> @params { get; } = [];
}

/// <summary>What one player does in a frame.</summary>
public sealed class FightPlayerAction : ProtocolMessage
{
    /// <summary>The id of the player's role.</summary>
    [Tag(1)] public int roleIndex { get; set; }
    [Tag(2)] public List<FightAction> actions { get; } = [];
}

/// <summary>A frame that the client missed.</summary>
public sealed class FightLockStep : ProtocolMessage
{
    [Tag(1)] public int step { get; set; }
    [Tag(2)] public List<FightPlayerAction> playerActions { get; } = [];
}

/// <summary>What the player wants to do, sent at most once a frame.</summary>
public sealed class LockstepLockStepActionNotify : ProtocolMessage
{
    [Tag(1)] public int step { get; set; }
    [Tag(2)] public List<FightAction> actions { get; } = [];
    /// <summary>The state after the frame before, in every hundredth frame, for the server to compare.</summary>
    [Tag(3, optional: true)] public int hash { get; set; }
}

/// <summary>Asks for the frames that were missed.</summary>
public sealed class LockstepGetLockStepNotify : ProtocolMessage
{
    /// <summary>The first frame that the client lacks.</summary>
    [Tag(1)] public int nextStep { get; set; }
}

/// <summary>One frame of the battle, as every client simulates it.</summary>
public sealed class LockstepLockStepUpdatePush : ProtocolMessage
{
    [Tag(1)] public int step { get; set; }
    [Tag(2)] public List<FightPlayerAction> playerActions { get; } = [];
}

/// <summary>A batch of missed frames.</summary>
public sealed class LockstepSendLockStepPush : ProtocolMessage
{
    /// <summary>With this batch the client has them all.</summary>
    [Tag(1)] public bool finish { get; set; }
    /// <summary>The frame that the server has reached.</summary>
    [Tag(2)] public int currentStep { get; set; }
    [Tag(3)] public List<FightLockStep> datas { get; } = [];
}
