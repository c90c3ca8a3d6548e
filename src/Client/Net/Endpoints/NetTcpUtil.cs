namespace Game;

public sealed partial class NetTcpUtil : NetSocketUtil
{
    /// <summary>Seconds after which an unanswered request times out.</summary>
    internal float _answerTime = NetConst.protocolReceiveMaxTimeOut;

    private readonly PacketQueue queueSend = new();
    private NetTcp? _socket;
    private ThreadSendFunc? _threadSendFunc;
    private ThreadReceiveFunc? _threadReceiveFunc;

    private protected override string ExecuteName => "executePacket";

    public override bool IsConnected() => _socket is { IsConnected: true };

    public override bool Connect(int id, string strName, string strServerIP, int nServerPort, Net_ResponseCallBack? funcResponseCallBack, uint conv)
    {
        (_socketID, _socketName, _strServerIP, _nServerPort, _funcResponseCallBack, _conv) = (id, strName, strServerIP, nServerPort, funcResponseCallBack, conv);
        Close();
        return connect();
    }

    /// <param name="bClearPck">If false, unsent and unanswered packets are kept and sent over the new connection.</param>
    public override bool ReConnect(bool bClearPck)
    {
        close(bClearPck);
        return connect();
    }

    public override void Close() => close(true);

    public override bool InsertSendPacket(byte _mainID, byte _subID, byte[]? _protoBuf, Packet_CallBack? callBack)
    {
        if (netStateType != NetStateType.Connect || !IsConnected()) return false;
        if (_protoBuf == null)
        {
            LogError("InsertSendPacket: Proto buffer is null!");
            return false;
        }
        if (MakePacket(_mainID, _subID, _protoBuf, callBack) is not { } pck) return false;

        // Read the sequence number now: once the packet is queued, it may be sent and released at any moment.
        uint seqID = pck.SeqID;
        lock (queueSend) queueSend.InsertBack(pck);
        _threadSendFunc!.SetEvent();
        if (IsLog(GameLogType.Net_InsertPacket)) Log("InsertSendPacket: " + Describe(_mainID, _subID, seqID));
        return true;
    }

    /// <summary>Logs a receive error, and stores it for the main thread to report.</summary>
    public void SetErrorReceive(NetRuntimeStateType type, string msg)
    {
        SetErrorReceive(type);
        GameUtil.LogError("Net: " + msg, GameUtil.CHANNEL_NET, true);
    }

    protected override void OnFixedUpdate()
    {
        if (netStateType == NetStateType.Connect) updatePacket();
        if (netStateType == NetStateType.Connect) updateTimeOut();
        if (netStateType == NetStateType.Connect) updateError();
    }

    private bool connect()
    {
        _callBackEnable = true;
        var socket = new NetTcp(_socketID, _socketName, netConnectWaitMS, netReConnectTimes);
        NetRuntimeStateType result = socket.ConnectTo(_strServerIP, _nServerPort);
        if (result != NetRuntimeStateType.Success)
        {
            sendCallBack(netStateType, NetOpStateType.Connect, result, 0, 0);
            return IsConnected();
        }
        _socket = socket;
        _threadSendFunc = new ThreadSendFunc(this, socket);
        _threadReceiveFunc = new ThreadReceiveFunc(this, socket);
        _threadSendFunc.Start();
        _threadReceiveFunc.Start();
        sendCallBack(netStateType, NetOpStateType.Connect, NetRuntimeStateType.Success, 0, 0);
        // The result callback, which was just called, may have closed this connection or opened another one.
        if (_socket != socket) return IsConnected();
        netConnectCount = 0;
        _netForceClosed = false;
        return true;
    }

    private void close(bool bClearPck)
    {
        _callBackEnable = false;
        // First wake both threads from any blocking call, so that ForceFinished doesn't have to wait long for them.
        _threadSendFunc?.Quit();
        _threadReceiveFunc?.Quit();
        _socket?.SetLogError(false);
        _socket?.Shutdown();
        _threadSendFunc?.ForceFinished();
        _threadReceiveFunc?.ForceFinished();
        _threadSendFunc = null;
        _threadReceiveFunc = null;
        _socket?.Close();
        _socket = null;

        if (bClearPck)
        {
            lock (queueSend) queueSend.Clear();
            lock (queueReceive) queueReceive.Clear();
            lock (queueSendNeedReceive) queueSendNeedReceive.Clear();
        }
        else sendUnansweredAgain();
        ClearErrors();
    }

    private void sendUnansweredAgain()
    {
        while (true)
        {
            Packet? request;
            lock (queueSendNeedReceive) request = queueSendNeedReceive.RemoveFront();
            if (request == null) return;
            lock (queueSend) queueSend.InsertBack(request);
        }
    }

    /// <summary>
    /// Called in every physics step. While a request is overdue, reports the timeout to the connection's result callback each time, but
    /// logs it at most once a minute.
    /// </summary>
    private void updateTimeOut()
    {
        int mainID, subID;
        lock (queueSendNeedReceive)
        {
            if (queueSendNeedReceive.HasTimeOut(_answerTime) is not { } request) return;
            (mainID, subID) = (request.MainID, request.SubID);
        }
        sendCallBack(netStateType, NetOpStateType.Receive, NetRuntimeStateType.TimeOutError, mainID, subID);
        GameUtil.LogLastingError($"Net: NetTcpUtil.updateTimeOut: Package: MainID: {mainID}, SubID: {subID}'s receive time out !", GameUtil.CHANNEL_NET);
    }
}
