using System.Collections.Generic;

namespace Game;

/// <summary>A queue of outgoing datagrams. Not thread-safe: lock the queue around every call.</summary>
public sealed class BufferQueue
{
    private readonly List<BufferItem> _items = [];

    public int GetCount() => _items.Count;

    public BufferItem GetItem(int nIndex) => _items[nIndex];

    /// <summary>Appends a copy of the first <paramref name="len"/> bytes.</summary>
    public void InsertBack(byte[] buf, int len)
    {
        BufferItem item = PacketPool.GetBufferItem();
        item.buf = PacketPool.GetBuf_FromBufPool(len);
        DataConverter.CopyBytes(item.buf, buf, 0, len);
        item.len = len;
        _items.Add(item);
    }

    /// <summary>Returns the first item. Despite its name, this doesn't remove the item: call <see cref="RemoveFront"/> for that.</summary>
    public BufferItem? PopFront() => _items.Count > 0 ? _items[0] : null;

    public void RemoveFront()
    {
        if (_items.Count == 0) return;
        BufferItem item = _items[0];
        _items.RemoveAt(0);
        PacketPool.RecoveryBufferItem(item);
    }

    public void Clear()
    {
        foreach (BufferItem item in _items) PacketPool.RecoveryBufferItem(item);
        _items.Clear();
    }
}
