namespace Game;

/// <summary>How a connection stands. Whoever uses the endpoint sets it, never the endpoint itself.</summary>
public enum NetStateType
{
    Connect,
    Wait,
    Reconnect,
    Disconnect,
}

/// <summary>What a result is about.</summary>
public enum NetOpStateType
{
    Connect,
    Send,
    Receive,
}

public enum NetRuntimeStateType
{
    Success,
    ArgumentNullError,
    ArgumentOutOfRangeError,
    SocketError,
    ObjectDisposedError,
    SecurityError,
    InvalidOperationError,
    FatalError,
    TimeOutError,
    KcpCreateError,
    Unknown,
}

/// <summary>Hears how connecting went, and of errors and missing answers. The ids are those of the request, or 0.</summary>
public delegate void Net_ResponseCallBack(NetStateType type, NetOpStateType opState, NetRuntimeStateType runtimeType, int mainID, int subID);
