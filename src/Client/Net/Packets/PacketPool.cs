using System.Collections.Generic;

namespace Game;

/// <summary>Thread-safe pools of packets and buffers, shared by all connections. They avoid memory allocations during a battle.</summary>
public static class PacketPool
{
    private const int s_pckInitNum = 20;
    private const int s_biInitNum = 30;

    private static readonly LendingPool<Packet> s_packets = new(() => new Packet(), pck => pck.Clear());
    private static readonly LendingPool<BufferItem> s_items = new(() => new BufferItem(), bi => bi.Clear());
    private static readonly BufferPool s_bufPool = new();
    private static readonly List<byte[]> s_listBuf_Protocols = [];

    internal static int FreePackets => s_packets.FreeCount;

    public static void Init()
    {
        s_packets.Fill(s_pckInitNum);
        s_items.Fill(s_biInitNum);
        s_bufPool.Init();
    }

    public static Packet GetPacket() => s_packets.Take();

    public static void RecoveryPacket(Packet pck)
    {
        if (s_packets.GiveBack(pck)) return;
        GameUtil.LogError($"Net: PacketPool.RecoveryPacket: Can not find pck: {pck.SeqID}, mainID: {pck.MainID}, subID: {pck.SubID} in pool !", GameUtil.CHANNEL_NET, true);
    }

    public static BufferItem GetBufferItem() => s_items.Take();

    public static void RecoveryBufferItem(BufferItem bi)
    {
        if (s_items.GiveBack(bi)) return;
        GameUtil.LogError($"Net: PacketPool.RecoveryBufferItem: Can not find bi: {bi.len} in pool !", GameUtil.CHANNEL_NET, true);
    }

    /// <summary>Takes a buffer of at least this size from the pool.</summary>
    public static byte[] GetBuf_FromBufPool(int size) => s_bufPool.GetBuf(size);

    public static void RecoveryBuf_ToBufPool(byte[] buf) => s_bufPool.RecoveryBuf(buf);

    /// <summary>
    /// Keeps the body of a sent packet until the battle ends, so that the garbage collector doesn't have to free it during the battle.
    /// </summary>
    public static void RecoveryBuf_Protocol(byte[] buf)
    {
        lock (s_listBuf_Protocols) s_listBuf_Protocols.Add(buf);
    }

    public static void Release()
    {
        lock (s_listBuf_Protocols) s_listBuf_Protocols.Clear();
    }
}
