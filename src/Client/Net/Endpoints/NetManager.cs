namespace Game;

public enum NetType
{
    Connect,
    Count,
}

/// <summary>Holds the network connections that all scripts share, one for each <see cref="NetType"/>.</summary>
public sealed class NetManager : Singleton<NetManager>
{
    private readonly NetBaseUtil?[] netUtils = new NetBaseUtil?[(int)NetType.Count];

    public void AddNetUtil(NetType type, NetBaseUtil? util) => netUtils[(int)type] = util;

    public NetBaseUtil? GetNetUtil(NetType type) => netUtils[(int)type];

    public NetBaseUtil? GetConnectNetUtil() => GetNetUtil(NetType.Connect);
}
