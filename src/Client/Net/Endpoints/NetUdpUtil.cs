using System;
using System.Text;
using QVEngine;

namespace Game;

/// <summary>
/// A UDP connection. Each packet is sent as one KCP message, and KCP retransmits lost data. There is no handshake, so connecting succeeds
/// even if no server is listening. Unanswered requests never time out here, but they do over TCP.
/// </summary>
public sealed partial class NetUdpUtil : NetSocketUtil
{
    private readonly BufferQueue bufferSend = new();
    private NetUdp? _socket;
    private Kcp? _kcp;
    private KcpRepeater? _repeater;
    private ThreadSendFunc? _threadSendFunc;
    private ThreadReceiveFunc? _threadReceiveFunc;
    /// <summary>
    /// Set when the first datagram has been sent. The main thread then wakes the receive thread, and resets this flag. Before the first
    /// datagram, the socket has no port and can't receive anything.
    /// </summary>
    private volatile bool _isSend;

    // Settings for the next connection.
    private int mtu = 512;
    private int wndSize_Send = 128;
    private int wndSize_Receive = 128;
    private int nodelay = 1;
    private int interval = 20;
    private int resend = 2;
    private int nc = 1;
    private int logMask = 0xFFFFFF;

    public NetUdp? Socket => _socket;
    /// <summary>The receive thread also uses this object, so lock it around every call.</summary>
    public Kcp? KCP => _kcp;

    private protected override string ExecuteName => "updatePacket";

    public override bool IsConnected() => _socket != null;

    public void SetMtu(int value) => mtu = value;
    public void SetWndSizeSend(int value) => wndSize_Send = value;
    public void SetWndSizeReceive(int value) => wndSize_Receive = value;
    public void SetWndSize(int send, int receive) => (wndSize_Send, wndSize_Receive) = (send, receive);
    public void SetNoDelay(int value) => nodelay = value;
    public void SetInterval(int value) => interval = value;
    public void SetResend(int value) => resend = value;
    public void SetNC(int value) => nc = value;
    public void SetLogMask(int value) => logMask = value;

    public void SetIsSend() => _isSend = true;

    public override bool Connect(int id, string strName, string strServerIP, int nServerPort, Net_ResponseCallBack? funcResponseCallBack, uint conv)
    {
        (_socketID, _socketName, _strServerIP, _nServerPort, _funcResponseCallBack, _conv) = (id, strName, strServerIP, nServerPort, funcResponseCallBack, conv);
        Close();
        return connect();
    }

    /// <param name="bClearPck">Ignored. Unsent packets are always discarded, because a new KCP session starts.</param>
    public override bool ReConnect(bool bClearPck)
    {
        Close();
        return connect();
    }

    public override void Close()
    {
        _callBackEnable = false;
        _threadSendFunc?.Quit();
        _threadReceiveFunc?.Quit();
        _socket?.SetLogError(false);
        _socket?.Shutdown();
        // Closing the socket also wakes the receive thread.
        _socket?.Close();
        _socket = null;
        _threadSendFunc?.ForceFinished();
        _threadReceiveFunc?.ForceFinished();
        _threadSendFunc = null;
        _threadReceiveFunc = null;
        _isSend = false;
        if (_kcp != null)
        {
            lock (_kcp) _kcp.Release();
        }
        _kcp = null;

        lock (queueSendNeedReceive) queueSendNeedReceive.Clear();
        lock (queueReceive) queueReceive.Clear();
        lock (bufferSend) bufferSend.Clear();
        ClearErrors();
    }

    /// <summary>Passes the message to KCP immediately. The <see cref="NetStateType"/> doesn't matter.</summary>
    public override bool InsertSendPacket(byte _mainID, byte _subID, byte[]? _protoBuf, Packet_CallBack? callBack)
    {
        if (_socket == null) return false;
        if (_protoBuf == null) return Refuse("Proto buffer is null!");
        if (_kcp == null) return Refuse("There is no KCP instance!");
        if (MakePacket(_mainID, _subID, _protoBuf, callBack) is not { } pck) return false;

        (uint seqID, int length) = (pck.SeqID, pck.PckLen);
        bool isLog = IsLog(GameLogType.Net_InsertPacket);
        if (isLog)
            Log($"InsertSendPacket: send packet MainID: {_mainID}, SubID: {_subID}, SeqID: {seqID}, Len:[{length}] to kcp[kcp.send], ID: {_socketID}, Name: {_socketName}, IP: {_strServerIP}, Port: {_nServerPort}");

        // Register the request before sending it: the response may arrive, and release the packet, before this method returns.
        if (callBack != null)
        {
            lock (queueSendNeedReceive) queueSendNeedReceive.InsertBack(pck);
        }
        int result;
        lock (_kcp)
        {
            result = _kcp.Send(pck.FinalBuf!, length);
            _kcp.Flush();
        }
        if (result < 0 && callBack != null)
        {
            lock (queueSendNeedReceive) queueSendNeedReceive.RemoveReceived(pck);
        }
        if (result < 0 || callBack == null) PacketPool.RecoveryPacket(pck);
        if (result < 0) return Refuse($"KCP refuses a packet of {length} bytes, code: {result}, MainID: {_mainID}, SubID: {_subID} !");
        if (isLog) Log("InsertSendPacket: " + Describe(_mainID, _subID, seqID));
        return true;
    }

    protected override void OnFixedUpdate()
    {
        if (netStateType != NetStateType.Connect) return;
        if (_isSend)
        {
            _threadReceiveFunc?.SetEvent();
            _isSend = false;
        }
        updateError();
        if (_kcp != null && netStateType == NetStateType.Connect)
        {
            // Use a monotonic clock. With the system time, KCP would stall for an hour if the clock were set back by an hour.
            lock (_kcp) _kcp.Update((uint)Environment.TickCount64);
        }
        updatePacket();
    }

    private bool connect()
    {
        _callBackEnable = true;
        var socket = new NetUdp(_socketID, _socketName);
        NetRuntimeStateType result = socket.ConnectTo(_strServerIP, _nServerPort);
        if (result != NetRuntimeStateType.Success)
        {
            sendCallBack(netStateType, NetOpStateType.Connect, result, 0, 0);
            return IsConnected();
        }
        var kcp = new Kcp();
        _socket = socket;
        _threadSendFunc = new ThreadSendFunc(this, socket);
        _threadReceiveFunc = new ThreadReceiveFunc(this, socket, kcp);
        _threadSendFunc.Start();
        _threadReceiveFunc.Start();

        if (!kcp.CreateKcpcb(_conv, kcp_output, kcp_log, kcp_cmdack))
        {
            LogError($"connect: Create Kcp failed ! conv: {_conv}");
            sendCallBack(netStateType, NetOpStateType.Connect, NetRuntimeStateType.KcpCreateError, 0, 0);
            return _kcp != null;
        }
        Log($"connect: Create Kcp success ! conv: {_conv}");
        kcp.SetMtu(mtu);
        _repeater = new KcpRepeater((int)kcp.Get_mtu());
        kcp.SetWndSize(wndSize_Send, wndSize_Receive);
        kcp.SetNodelay(nodelay, interval, resend, nc);
        kcp.SetLogMask(logMask);
        _kcp = kcp;
        sendCallBack(netStateType, NetOpStateType.Connect, NetRuntimeStateType.Success, 0, 0);
        // The callback that was just called may have closed this connection or replaced it with another one.
        if (_kcp != kcp) return _kcp != null;
        netConnectCount = 0;
        _netForceClosed = false;
        return true;
    }

    private bool Refuse(string reason)
    {
        LogError("InsertSendPacket: " + reason);
        return false;
    }

    // Called by KCP on the main thread. The data must be copied, because KCP reuses the buffer.
    private int kcp_output(byte[]? buffer, int len)
    {
        if (buffer == null || len <= 0) return 0;
        int joined = _repeater!.Join(ref buffer, len);
        lock (bufferSend) bufferSend.InsertBack(buffer, joined);
        _threadSendFunc?.SetEvent();
        return len;
    }

    private void kcp_log(byte[] text)
    {
        int end = Array.IndexOf(text, (byte)0);
        GameUtil.LogInfo("*****NetProtocol***** NetUdpUtil.kcp_log: " + Encoding.UTF8.GetString(text, 0, end < 0 ? text.Length : end), GameUtil.CHANNEL_NET, true);
    }

    private void kcp_cmdack(uint sn, uint rtt) =>
        GameUtil.LogInfo($"*****NetProtocol***** NetUdpUtil.kcp_cmdack: Kcp sn: {sn}, rtt: {rtt}", GameUtil.CHANNEL_NET, true);
}
