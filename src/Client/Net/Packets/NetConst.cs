namespace Game;

/// <summary>The packet format, shared with the servers.</summary>
public static class NetConst
{
    public const int protocolVersion = 1;
    public const int protocolHeaderLength = 16;
    /// <summary>The length and the flag, which a stream reader takes first.</summary>
    public const int protocolPacketLen = 6;
    /// <summary>The first byte that the checksum covers.</summary>
    public const int protocolCrcOffset = 8;
    public const int protocolMaxPacketSize = 0x40000;
    /// <summary>From this sub id on a received packet is a push, below it the answer to a request.</summary>
    public const int protocolPushPacketFlag = 150;
    public const float protocolSendMaxTimeOut = 3;
    /// <summary>How many seconds a request waits for its answer.</summary>
    public const float protocolReceiveMaxTimeOut = 3;

    /// <summary>Goes into every checksum but never over the wire.</summary>
    public static readonly byte[] protocolCrcData = "zrv"u8.ToArray();
    public static readonly byte[] protocolFlagData = "qv"u8.ToArray();
}
