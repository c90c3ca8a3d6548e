using System.Collections.Generic;

namespace Game;

/// <summary>Datagrams that wait to be sent, oldest first. Its owner locks the queue around every call.</summary>
public sealed class BufferQueue
{
    private readonly List<BufferItem> listBIs = [];

    public int GetCount() => listBIs.Count;

    public BufferItem GetItem(int nIndex) => listBIs[nIndex];

    /// <summary>Appends a copy of the first <paramref name="len"/> bytes.</summary>
    public void InsertBack(byte[] buf, int len)
    {
        BufferItem item = PacketPool.GetBufferItem();
        item.buf = PacketPool.GetBuf_FromBufPool(len);
        DataConverter.CopyBytes(item.buf, buf, 0, len);
        item.len = len;
        listBIs.Add(item);
    }

    /// <summary>The front item, which stays in the queue until <see cref="RemoveFront"/>.</summary>
    public BufferItem? PopFront() => listBIs.Count > 0 ? listBIs[0] : null;

    public void RemoveFront()
    {
        if (listBIs.Count == 0) return;
        BufferItem item = listBIs[0];
        listBIs.RemoveAt(0);
        PacketPool.RecoveryBufferItem(item);
    }

    public void Clear()
    {
        foreach (BufferItem item in listBIs) PacketPool.RecoveryBufferItem(item);
        listBIs.Clear();
    }
}
