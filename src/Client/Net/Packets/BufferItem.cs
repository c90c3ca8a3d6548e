namespace Game;

/// <summary>A pooled buffer and how many of its bytes count.</summary>
public sealed class BufferItem
{
    public byte[]? buf;
    public int len;

    /// <summary>Forgets the buffer without giving it back.</summary>
    public void Reset()
    {
        buf = null;
        len = 0;
    }

    public void Clear()
    {
        if (buf != null) PacketPool.RecoveryBuf_ToBufPool(buf);
        Reset();
    }
}
