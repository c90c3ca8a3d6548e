using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Packets in order of arrival. A filter lets only some kinds leave, or holds some back. The endpoint that owns the
/// queue locks it around every call.
/// </summary>
public sealed class PacketQueue
{
    /// <summary>A kind of packet.</summary>
    public readonly record struct PckFlag(int mainID, int subID);

    private readonly List<Packet> listPacket = [];
    private readonly List<PckFlag> _filter = [];
    /// <summary>The filter names the kinds that must stay, not the ones that may leave.</summary>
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

    /// <summary>The first packet, which stays in the queue.</summary>
    public Packet? PopFront() => HasItem() ? listPacket[0] : null;

    /// <summary>Takes out the first packet that the filter lets leave.</summary>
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

    /// <summary>Takes out the request that a packet answers and hands its callback to the answer.</summary>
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

    /// <summary>The first packet that has waited for more than this many seconds. It stays in the queue.</summary>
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

    /// <summary>From now on only this kind, and others added like it, may leave the queue.</summary>
    public void AddPacketPass(int mainID, int subID) => AddFilter(mainID, subID, holds: false);

    public void ClearPacketPass() => _filter.Clear();

    /// <summary>From now on this kind, and others added like it, must stay in the queue.</summary>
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
