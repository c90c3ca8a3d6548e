namespace Game;

/// <summary>A pooled buffer and the number of bytes in use.</summary>
public sealed class BufferItem
{
    public byte[]? buf;
    public int len;

    /// <summary>Clears the item without returning its buffer to the pool.</summary>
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
