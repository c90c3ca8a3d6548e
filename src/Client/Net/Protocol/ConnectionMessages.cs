namespace com.quorvanel.zorva.protocol.game;

/// <summary>Tells the fight server whose connection this is.</summary>
public sealed class LockstepNetConnectRequest : ProtocolMessage
{
    [Tag(1)] public string? playerId { get; set; }
    [Tag(2)] public int conv { get; set; }
    /// <inheritdoc cref="TeamPlayerInfo.joinTime"/>
    [Tag(3, optional: true)] public long joinTime { get; set; }
}

public sealed class LockstepNetConnectResponse : ProtocolMessage
{
    [Tag(1)] public bool succ { get; set; }
}

/// <summary>The client has built the battle.</summary>
public sealed class LockstepInitedFightRequest : ProtocolMessage;

public sealed class LockstepInitedFightResponse : ProtocolMessage
{
    /// <summary>Frames run already: catch up first.</summary>
    [Tag(1)] public bool start { get; set; }
}

public sealed class LockstepTrailerStartPush : ProtocolMessage;

public sealed class LockstepCountdownStartPush : ProtocolMessage;

public sealed class LockstepCountdownStepUpdatePush : ProtocolMessage
{
    [Tag(1)] public int step { get; set; }
}

public sealed class LockstepStartFightPush : ProtocolMessage;
