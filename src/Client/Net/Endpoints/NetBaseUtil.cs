using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Base class for connections to a server, independent of the transport. Failures never close a connection: they are passed to the
/// result callback, which decides what to do.
/// </summary>
public abstract partial class NetBaseUtil : Behaviour
{
    private static uint s_nSeqID;

    protected int _socketID;
    protected string? _socketName;
    protected string? _strServerIP;
    protected int _nServerPort;
    /// <summary>The KCP conversation id. The server uses it to match datagrams to connections.</summary>
    protected uint _conv = 10000;
    protected Net_ResponseCallBack? _funcResponseCallBack;
    protected bool _callBackEnable = true;
    /// <summary>Set by scripts when they close the connection on purpose.</summary>
    protected bool _netForceClosed;
    protected bool _packetEnable = true;
    protected NetStateType netStateType = NetStateType.Disconnect;
    protected int netConnectCount;
    protected float netConnectTime;
    protected int netConnectWaitMS = 3000;
    protected int netReConnectTimes = 1;

    private Packet_CallBack? _eventLuaCallBack;
    private Packet_CallBack? _eventCSCallBack;
    // Selects the push messages that are passed to _eventCSCallBack. The keys are main ids, and the values are lists of sub ids. Must be
    // complete before connecting, because receive threads read it without a lock.
    private readonly Dictionary<int, List<int>> listEventCSFilters = [];

    /// <summary>
    /// Lets packets of this kind through and holds back all others. Can be called for several kinds. Replaces all holds that were set with
    /// <see cref="AddPacketHold"/>.
    /// </summary>
    public virtual void AddPacketPass(int mainID, int subID) { }

    public virtual void ClearPacketPass() { }

    /// <summary>
    /// Holds back packets of this kind until <see cref="ClearPacketHold"/> is called. Replaces all filters that were set with
    /// <see cref="AddPacketPass"/>.
    /// </summary>
    public virtual void AddPacketHold(int mainID, int subID) { }

    public virtual void ClearPacketHold() { }

    /// <summary>Returns the callback that handles a push message.</summary>
    public Packet_CallBack? GetEventCallBack(int mainID, int subID) =>
        listEventCSFilters.TryGetValue(mainID, out List<int>? subIDs) && subIDs.Contains(subID) ? _eventCSCallBack : _eventLuaCallBack;

    /// <summary>
    /// Opens a connection. Closes the previous one, if any, and discards its packets. May block until the connection times out.
    /// </summary>
    public abstract bool Connect(int id, string strName, string strServerIP, int nServerPort, Net_ResponseCallBack? funcResponseCallBack, uint conv);

    /// <param name="bClearPck">
    /// Whether to discard unsent packets and unanswered requests. Otherwise, they are sent over the new connection. UDP connections always
    /// discard them.
    /// </param>
    public abstract bool ReConnect(bool bClearPck);

    public abstract void Close();

    /// <summary>Dispatches the received packets immediately, instead of in the next physics step.</summary>
    internal virtual void TakePackets() { }

    /// <summary>Queues a message for sending. If it has a callback, it is a request, and the callback receives the response.</summary>
    /// <returns>False if the message was rejected.</returns>
    public abstract bool InsertSendPacket(byte _mainID, byte _subID, byte[]? _protoBuf, Packet_CallBack? callBack);

    public static uint GetNextSeqID() => ++s_nSeqID;

    public static uint GetSeqID() => s_nSeqID;

    public static void SetSeqID(uint seqID) => s_nSeqID = seqID;

    public static void Reset() => s_nSeqID = 0;

    /// <summary>
    /// Makes the client pass push messages with these ids to the callback set by <see cref="SetEventCSCallBack"/>, instead of to the
    /// scripts. Call this before connecting.
    /// </summary>
    public void AddEventCSFilter(int mainID, int subID)
    {
        if (!listEventCSFilters.TryGetValue(mainID, out List<int>? subIDs)) listEventCSFilters.Add(mainID, subIDs = []);
        subIDs.Add(subID);
    }

    public void SetEventCSCallBack(Packet_CallBack? callBack) => _eventCSCallBack = callBack;

    public void SetEventLuaCallBack(Packet_CallBack? callBack) => _eventLuaCallBack = callBack;

    /// <summary>Formats the arguments of a <see cref="Net_ResponseCallBack"/> for the log.</summary>
    public static string GetSocketStateInfo(NetStateType type, NetOpStateType opType, NetRuntimeStateType runtimeType) =>
        (Enum.IsDefined(type) ? $"NetStateType: [{type}], " : "")
        + (Enum.IsDefined(opType) ? $"NetOpStateType: [{opType}], " : "")
        + (Enum.IsDefined(runtimeType) ? $"NetRuntimeStateType: [{runtimeType}] " : "");
}
