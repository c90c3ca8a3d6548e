namespace Game;

/// <summary>A connection's state. Set by the code that uses the connection, never by the connection itself.</summary>
public enum NetStateType
{
    Connect,
    Wait,
    Reconnect,
    Disconnect,
}

/// <summary>The network operation whose result is passed to a <see cref="Net_ResponseCallBack"/>.</summary>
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

/// <summary>
/// Called with the result of each attempt to connect, and with errors and timeouts. After a timeout, mainID and subID identify the
/// unanswered request. Otherwise both are 0.
/// </summary>
public delegate void Net_ResponseCallBack(NetStateType type, NetOpStateType opState, NetRuntimeStateType runtimeType, int mainID, int subID);
