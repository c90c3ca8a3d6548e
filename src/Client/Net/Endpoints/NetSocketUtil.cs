using System;

namespace Game;

/// <summary>
/// Base class for TCP and UDP connections. Background threads fill the receive queue and set error flags. The main thread
/// dispatches the packets and reports the errors. Each queue is its own lock, and no thread ever holds two locks at once.
/// </summary>
public abstract partial class NetSocketUtil : NetBaseUtil
{
    /// <summary>Requests waiting for their response.</summary>
    protected readonly PacketQueue queueSendNeedReceive = new();
    protected readonly PacketQueue queueReceive = new();

    /// <summary>The lock for the following error fields, which background threads set.</summary>
    protected readonly object _errors = new();
    private bool errorSend;
    private NetRuntimeStateType errorSendType = NetRuntimeStateType.Unknown;
    private bool errorReceive;
    private NetRuntimeStateType errorReceiveType = NetRuntimeStateType.Unknown;

    public override void AddPacketPass(int mainID, int subID)
    {
        lock (queueReceive) queueReceive.AddPacketPass(mainID, subID);
    }

    public override void ClearPacketPass()
    {
        lock (queueReceive) queueReceive.ClearPacketPass();
    }

    public override void AddPacketHold(int mainID, int subID)
    {
        lock (queueReceive) queueReceive.AddPacketHold(mainID, subID);
    }

    public override void ClearPacketHold()
    {
        lock (queueReceive) queueReceive.ClearPacketHold();
    }

    internal override void TakePackets()
    {
        // If the queue has a filter, each physics step dispatches one packet. Otherwise, dispatch all of them now.
        if (!queueReceive.HasPacketRemoveFlag()) updatePacket();
    }

    public abstract bool IsConnected();

    /// <summary>
    /// Calls the result callback, if enabled. The callback may close or reopen the connection, so callers must not rely on field values
    /// that they read before the call.
    /// </summary>
    public void sendCallBack(NetStateType type, NetOpStateType opType, NetRuntimeStateType runtimeType, int mainID, int subID)
    {
        if (!_callBackEnable) return;
        try
        {
            _funcResponseCallBack?.Invoke(type, opType, runtimeType, mainID, subID);
        }
        catch (Exception e)
        {
            LogError($"sendCallBack: The result callback failed: {e}");
        }
    }

    public void SetErrorSend(NetRuntimeStateType type)
    {
        lock (_errors) (errorSend, errorSendType) = (true, type);
    }

    public void SetErrorReceive(NetRuntimeStateType type)
    {
        lock (_errors) (errorReceive, errorReceiveType) = (true, type);
    }

    protected void ClearErrors()
    {
        lock (_errors) (errorSend, errorSendType, errorReceive, errorReceiveType) = (false, NetRuntimeStateType.Unknown, false, NetRuntimeStateType.Unknown);
    }

    /// <summary>Dispatches received packets.</summary>
    protected void updatePacket()
    {
        // If a packet filter is set, dispatch only one packet per call.
        bool isFiltered = queueReceive.HasPacketRemoveFlag();
        while (_packetEnable && netStateType == NetStateType.Connect)
        {
            Packet? pck;
            lock (queueReceive) pck = queueReceive.RemoveFront();
            if (pck == null) return;
            executePacket(pck);
            if (isFiltered) return;
        }
    }

    /// <summary>Reports at most one error per call. A send error is reported before a receive error.</summary>
    protected void updateError()
    {
        NetOpStateType opType;
        NetRuntimeStateType type;
        lock (_errors)
        {
            if (errorSend) (opType, type, errorSend, errorSendType) = (NetOpStateType.Send, errorSendType, false, NetRuntimeStateType.Unknown);
            else if (errorReceive) (opType, type, errorReceive, errorReceiveType) = (NetOpStateType.Receive, errorReceiveType, false, NetRuntimeStateType.Unknown);
            else return;
        }
        sendCallBack(netStateType, opType, type, 0, 0);
    }

    /// <summary>Creates a packet with the next sequence id, ready to send. Returns null if the message is too long.</summary>
    protected static Packet? MakePacket(byte mainID, byte subID, byte[] protoBuf, Packet_CallBack? callBack)
    {
        Packet pck = PacketPool.GetPacket();
        pck.SeqID = GetNextSeqID();
        pck.MainID = mainID;
        pck.SubID = subID;
        pck.ProtoBuf = protoBuf;
        pck.PCK_CallBack = callBack;
        if (pck.ConvertPacketToBuf()) return pck;
        PacketPool.RecoveryPacket(pck);
        return null;
    }

    protected bool IsLog(GameLogType type) => GameLog.s_logEnable && GameLog.IsLogEx(type, _socketID);

    protected string Describe(int mainID, int subID, uint seqID) =>
        $"MainID: {mainID}, SubID: {subID}, SeqID: {seqID}, ID: {_socketID}, Name: {_socketName}, IP: {_strServerIP}, Port: {_nServerPort}";

    /// <summary>Writes a log line that starts with the class's name.</summary>
    protected void Log(string text) => GameUtil.LogInfo($"{GetType().Name}.{text}", GameUtil.CHANNEL_NET, true);

    protected void LogError(string text) => GameUtil.LogError($"Net: {GetType().Name}.{text}", GameUtil.CHANNEL_NET, true);

    protected override void OnDestroy() => Close();

    private protected abstract string ExecuteName { get; }

    private void executePacket(Packet pck)
    {
        try
        {
            pck.PCK_CallBack?.Invoke(pck);
        }
        catch (Exception e)
        {
            LogError($"{ExecuteName}: The callback of MainID: {pck.MainID}, SubID: {pck.SubID} failed: {e}");
        }
        if (pck.PCK_CallBack != null && IsLog(GameLogType.Net_ExePacket)) Log($"{ExecuteName}: packet callback {Describe(pck.MainID, pck.SubID, pck.SeqID)}");
        PacketPool.RecoveryPacket(pck);
    }
}
