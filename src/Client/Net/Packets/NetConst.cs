namespace Game;

/// <summary>The client's network timeouts, and the constants of the packet format. The latter must be the same on the servers.</summary>
public static class NetConst
{
    public const int protocolVersion = 1;
    public const int protocolHeaderLength = 16;
    /// <summary>The size of the length and flag fields, which a receiver reads before the rest of the packet.</summary>
    public const int protocolPacketLen = 6;
    /// <summary>The offset of the first byte that the checksum covers.</summary>
    public const int protocolCrcOffset = 8;
    public const int protocolMaxPacketSize = 0x40000;
    /// <summary>Received packets whose sub id is at least this value are pushes. All others are responses.</summary>
    public const int protocolPushPacketFlag = 150;
    public const float protocolSendMaxTimeOut = 3;
    /// <summary>Seconds after which an unanswered request times out.</summary>
    public const float protocolReceiveMaxTimeOut = 3;

    /// <summary>Included in the checksum as if it followed the packet, but never sent.</summary>
    public static readonly byte[] protocolCrcData = "zrv"u8.ToArray();
    public static readonly byte[] protocolFlagData = "qv"u8.ToArray();
}
