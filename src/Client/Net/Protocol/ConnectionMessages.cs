namespace com.quorvanel.zorva.protocol.game;

/// <summary>Identifies the player behind a new connection to the fight server.</summary>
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

/// <summary>Tells the server that the client has finished loading the battle.</summary>
public sealed class LockstepInitedFightRequest : ProtocolMessage;

public sealed class LockstepInitedFightResponse : ProtocolMessage
{
    /// <summary>True if the battle is already running. The client must then catch up on the missed logic frames.</summary>
    [Tag(1)] public bool start { get; set; }
}

public sealed class LockstepTrailerStartPush : ProtocolMessage;

public sealed class LockstepCountdownStartPush : ProtocolMessage;

public sealed class LockstepCountdownStepUpdatePush : ProtocolMessage
{
    [Tag(1)] public int step { get; set; }
}

public sealed class LockstepStartFightPush : ProtocolMessage;
