using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A connection to a server as the game and its scripts use it, whatever carries it. Failures never close it: they
/// reach the result callback, and the caller decides.
/// </summary>
public abstract partial class NetBaseUtil : Behaviour
{
    private static uint s_nSeqID;

    protected int _socketID;
    protected string? _socketName;
    protected string? _strServerIP;
    protected int _nServerPort;
    /// <summary>Tells the server which conversation the datagrams belong to.</summary>
    protected uint _conv = 10000;
    protected Net_ResponseCallBack? _funcResponseCallBack;
    protected bool _callBackEnable = true;
    /// <summary>Scripts note here that they closed the connection themselves.</summary>
    protected bool _netForceClosed;
    protected bool _packetEnable = true;
    protected NetStateType netStateType = NetStateType.Disconnect;
    protected int netConnectCount;
    protected float netConnectTime;
    protected int netConnectWaitMS = 3000;
    protected int netReConnectTimes = 1;

    private Packet_CallBack? _eventLuaCallBack;
    private Packet_CallBack? _eventCSCallBack;
    // Filled before the first connection: receive threads read it without a lock.
    private readonly Dictionary<int, List<int>> listEventCSFilters = [];

    /// <summary>From now on only packets of this kind, and others added like it, are dispatched.</summary>
    public virtual void AddPacketPass(int mainID, int subID) { }

    public virtual void ClearPacketPass() { }

    /// <summary>From now on packets of this kind, and others added like it, wait.</summary>
    public virtual void AddPacketHold(int mainID, int subID) { }

    public virtual void ClearPacketHold() { }

    /// <summary>Who handles a push.</summary>
    public Packet_CallBack? GetEventCallBack(int mainID, int subID) =>
        listEventCSFilters.TryGetValue(mainID, out List<int>? subIDs) && subIDs.Contains(subID) ? _eventCSCallBack : _eventLuaCallBack;

    /// <summary>Closes the old connection with all its packets and opens a new one, which may hold the program for the time it waits.</summary>
    public abstract bool Connect(int id, string strName, string strServerIP, int nServerPort, Net_ResponseCallBack? funcResponseCallBack, uint conv);

    /// <param name="bClearPck">False sends again what was neither sent nor answered, where the endpoint can.</param>
    public abstract bool ReConnect(bool bClearPck);

    public abstract void Close();

    /// <summary>Hands out what has come since the last physics step.</summary>
    internal virtual void TakePackets() { }

    /// <summary>Queues a message. With a callback it is a request, whose answer the callback gets.</summary>
    /// <returns>False when nothing was queued.</returns>
    public abstract bool InsertSendPacket(byte _mainID, byte _subID, byte[]? _protoBuf, Packet_CallBack? callBack);

    public static uint GetNextSeqID() => ++s_nSeqID;

    public static uint GetSeqID() => s_nSeqID;

    public static void SetSeqID(uint seqID) => s_nSeqID = seqID;

    public static void Reset() => s_nSeqID = 0;

    /// <summary>Pushes of this kind go to the callback of <see cref="SetEventCSCallBack"/>, all others to the scripts'.</summary>
    public void AddEventCSFilter(int mainID, int subID)
    {
        if (!listEventCSFilters.TryGetValue(mainID, out List<int>? subIDs)) listEventCSFilters.Add(mainID, subIDs = []);
        subIDs.Add(subID);
    }

    public void SetEventCSCallBack(Packet_CallBack? callBack) => _eventCSCallBack = callBack;

    public void SetEventLuaCallBack(Packet_CallBack? callBack) => _eventLuaCallBack = callBack;

    /// <summary>A result in words, for logs.</summary>
    public static string GetSocketStateInfo(NetStateType type, NetOpStateType opType, NetRuntimeStateType runtimeType) =>
        (Enum.IsDefined(type) ? $"NetStateType: [{type}], " : "")
        + (Enum.IsDefined(opType) ? $"NetOpStateType: [{opType}], " : "")
        + (Enum.IsDefined(runtimeType) ? $"NetRuntimeStateType: [{runtimeType}] " : "");
}
