namespace Game;

/// <summary>A connection's state. Set by the code that uses the connection, never by the connection itself.</summary>
public enum NetStateType
{
    Connect,
    Wait,
    Reconnect,
    Disconnect,
}

/// <summary>The operation that a result belongs to.</summary>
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

/// <summary>Receives the result of connecting, errors and timeouts. The ids are those of the request concerned, or 0.</summary>
public delegate void Net_ResponseCallBack(NetStateType type, NetOpStateType opState, NetRuntimeStateType runtimeType, int mainID, int subID);
