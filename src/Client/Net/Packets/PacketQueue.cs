using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// A FIFO queue of packets. An optional filter, which is either an allow list or a block list, selects the kinds of packets that can be
/// taken out. The others stay in the queue. Not thread-safe: lock the queue around every call.
/// </summary>
public sealed class PacketQueue
{
    public readonly record struct PckFlag(int mainID, int subID);

    private readonly List<Packet> listPacket = [];
    private readonly List<PckFlag> _filter = [];
    /// <summary>True if <see cref="_filter"/> is a block list, false if it is an allow list.</summary>
    private bool _filterHolds;

    public int GetCount() => listPacket.Count;

    public Packet GetItem(int nIndex) => listPacket[nIndex];

    public bool HasItem() => listPacket.Count > 0;

    public void InsertBack(Packet pck)
    {
        pck.TimeInsert = DateTime.UtcNow;
        listPacket.Add(pck);
    }

    public void InsertBacks(PacketQueue pq)
    {
        foreach (Packet pck in pq.listPacket) InsertBack(pck);
    }

    /// <summary>Returns the first packet. Despite its name, this doesn't remove the packet.</summary>
    public Packet? PopFront() => HasItem() ? listPacket[0] : null;

    /// <summary>Removes and returns the first packet that the filter lets through, or null if there is none.</summary>
    public Packet? RemoveFront()
    {
        for (int i = 0; i < listPacket.Count; i++)
        {
            Packet pck = listPacket[i];
            if (HasPacketRemoveFlag() && _filter.Contains(new PckFlag(pck.MainID, pck.SubID)) == _filterHolds) continue;
            listPacket.RemoveAt(i);
            return pck;
        }
        return null;
    }

    /// <summary>
    /// Finds the request that a response belongs to, and removes it from the queue. Copies the request's callback to the response.
    /// </summary>
    public Packet? RemoveReceived(Packet pckReceive)
    {
        for (int i = 0; i < listPacket.Count; i++)
        {
            Packet pck = listPacket[i];
            if (pck.SeqID != pckReceive.SeqID) continue;
            pckReceive.PCK_CallBack = pck.PCK_CallBack;
            listPacket.RemoveAt(i);
            return pck;
        }
        return null;
    }

    /// <summary>Returns the first packet that was queued more than <paramref name="fThread"/> seconds ago, without removing it.</summary>
    public Packet? HasTimeOut(float fThread)
    {
        DateTime now = DateTime.UtcNow;
        foreach (Packet pck in listPacket)
        {
            if ((now - pck.TimeInsert).TotalSeconds > fThread) return pck;
        }
        return null;
    }

    public void Clear()
    {
        foreach (Packet pck in listPacket) PacketPool.RecoveryPacket(pck);
        listPacket.Clear();
    }

    /// <summary>
    /// Adds a kind of packet to the allow list: <see cref="RemoveFront"/> then only returns packets of the listed kinds. If there is a block
    /// list from <see cref="AddPacketHold"/>, discards it.
    /// </summary>
    public void AddPacketPass(int mainID, int subID) => AddFilter(mainID, subID, holds: false);

    public void ClearPacketPass() => _filter.Clear();

    /// <summary>
    /// Adds a kind of packet to the block list: <see cref="RemoveFront"/> then skips packets of the listed kinds, which stay in the queue.
    /// If there is an allow list from <see cref="AddPacketPass"/>, discards it.
    /// </summary>
    public void AddPacketHold(int mainID, int subID) => AddFilter(mainID, subID, holds: true);

    public void ClearPacketHold() => _filter.Clear();

    public bool HasPacketRemoveFlag() => _filter.Count > 0;

    private void AddFilter(int mainID, int subID, bool holds)
    {
        if (_filterHolds != holds) _filter.Clear();
        _filterHolds = holds;
        _filter.Add(new PckFlag(mainID, subID));
    }
}
