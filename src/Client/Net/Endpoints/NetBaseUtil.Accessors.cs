/*
 * Exposes the connection's fields to callers, which keep their own reconnect bookkeeping in the
 * counters and times. The setters only store a value; NetSocketUtil reads the switches and the
 * state when it next dispatches a packet or reports a result.
 */
namespace Game;

// Accessors for the scripts that monitor connections and decide when to reconnect.
public partial class NetBaseUtil
{
    public int GetSocketID() => _socketID;
    public string? GetSocketName() => _socketName;
    public string? GetServerIP() => _strServerIP;
    public int GetServerPort() => _nServerPort;
    public uint GetConv() => _conv;

    public Net_ResponseCallBack? GetResponseCallBack() => _funcResponseCallBack;
    public void SetResponseCallBack(Net_ResponseCallBack? callBack) => _funcResponseCallBack = callBack;
    public bool GetCallBackEnable() => _callBackEnable;
    /// <summary>
    /// While this is false, sendCallBack drops results instead of deferring them: updateError has
    /// already cleared the error by then.
    /// </summary>
    public void SetCallBackEnable(bool enable) => _callBackEnable = enable;
    public bool GetNetForceClosed() => _netForceClosed;
    public void SetNetForceClosed(bool closed) => _netForceClosed = closed;
    public bool GetPacketEnable() => _packetEnable;
    /// <summary>
    /// While this is false, updatePacket leaves received packets in the queue.
    /// </summary>
    public void SetPacketEnable(bool enable) => _packetEnable = enable;

    public NetStateType GetNetStateType() => netStateType;
    /// <summary>
    /// Opens or closes nothing, but updatePacket checks the state before each packet and dispatches
    /// only in Connect.
    /// </summary>
    public void SetNetStateType(NetStateType type) => netStateType = type;
    public bool IsConnectState() => netStateType == NetStateType.Connect;
    public bool IsWaitState() => netStateType == NetStateType.Wait;
    public bool IsReconnectState() => netStateType == NetStateType.Reconnect;
    public bool IsDisconnectState() => netStateType == NetStateType.Disconnect;

    public int GetNetConnectCount() => netConnectCount;
    public void SetNetConnectCount(int count) => netConnectCount = count;
    /// <summary>
    /// Returns the incremented count, so the first call after SetNetConnectCount(0) returns 1.
    /// </summary>
    public int AddOneNetConnectCount() => ++netConnectCount;
    public float GetNetConnectTime() => netConnectTime;
    public void SetNetConnectTime(float time) => netConnectTime = time;
    public float AddNetConnectTime(float dt) => netConnectTime += dt;
    public int GetNetConnectWaitMS() => netConnectWaitMS;
    public void SetNetConnectWaitMS(int ms) => netConnectWaitMS = ms;
    public int GetNetReConnectTimes() => netReConnectTimes;
    public void SetNetReConnectTimes(int times) => netReConnectTimes = times;
}
