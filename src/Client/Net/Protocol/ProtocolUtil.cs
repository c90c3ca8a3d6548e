using System;
using System.Collections.Generic;
using System.IO;
using com.quorvanel.zorva.protocol.game;

namespace Game;

public delegate void LockStepAction_CallBack(LockstepLockStepUpdatePush push);

public delegate void SendLockStep_CallBack(LockstepSendLockStepPush push);

/// <summary>
/// Sends and receives the messages of a running battle. Also serializes messages for scripts. Main thread only.
/// </summary>
public static class ProtocolUtil
{
    private static readonly MemoryStream s_memStreamWriter = new();
    private static readonly Dictionary<int, MessageWriter> s_mapProtoWriter = [];
    private static readonly Dictionary<int, MessageReader> s_mapProtoReader = [];

    private static LockStepAction_CallBack? s_callBackLockStepUpdate;
    private static SendLockStep_CallBack? s_callBackSendLockStep;

    // The next logic frame is read into this object. If it contains actions, a new object is created for the following frame, because the
    // replay keeps the actions.
    private static LockstepLockStepUpdatePush s_nextFrame = new();
    // Used for all logic frames without actions.
    private static readonly LockstepLockStepUpdatePush s_emptyFrame = new();

    public enum MainIDType
    {
        LockStep_Main = LockstepCommand.LOCKSTEP_MAIN,
    }

    public enum SubIDType
    {
        LockStep_Sub_LockStepAction_Notify = LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_ACTION_NOTIFY,
        LockStep_Sub_GetLockStep_Notify = LockstepSubCommand.LOCKSTEP_SUB_GET_LOCK_STEP_NOTIFY,
        LockStep_Sub_LockStepUpdate_Push = LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH,
        LockStep_Sub_SendLockStep_Push = LockstepSubCommand.LOCKSTEP_SUB_SEND_LOCK_STEP_PUSH,
    }

    private const int Main = (int)MainIDType.LockStep_Main;
    private const int SendActions = (int)SubIDType.LockStep_Sub_LockStepAction_Notify;
    private const int GetFrames = (int)SubIDType.LockStep_Sub_GetLockStep_Notify;
    private const int Frame = (int)SubIDType.LockStep_Sub_LockStepUpdate_Push;
    private const int MissedFrames = (int)SubIDType.LockStep_Sub_SendLockStep_Push;

    public static void Init()
    {
        s_mapProtoWriter[SendActions] = new MessageWriter();
        s_mapProtoWriter[GetFrames] = new MessageWriter();
        s_mapProtoReader[Frame] = new MessageReader();
        s_mapProtoReader[MissedFrames] = new MessageReader();
    }

    /// <summary>Sets the callback that receives live logic frames.</summary>
    public static void SetCallBack_LockStepUpdate(LockStepAction_CallBack? callBack) => s_callBackLockStepUpdate = callBack;

    /// <summary>
    /// Sets the callback that receives the logic frames that this client has missed, for example while it was disconnected.
    /// </summary>
    public static void SetCallBack_GetLockStep(SendLockStep_CallBack? callBack) => s_callBackSendLockStep = callBack;

    /// <summary>Sends the player's input. The caller can reuse the message after the call.</summary>
    public static void SendLockStepActionNotify(LockstepLockStepActionNotify notify)
    {
        if (GameMain.s_netFight is { } net)
        {
            send(net, notify, SendActions);
            if (IsLog(GameLogType.Net_Request, SendActions))
                Log($"SendLockStepActionNotify: Send Frame: {notify.step}, Action count: {notify.actions.Count}, MainID: {Main}, SubID: {SendActions}");
        }
        else if (GameLogic.s_standAlone) GameMain.s_gameServer.PushActions(notify);
    }

    /// <summary>Requests missed logic frames.</summary>
    public static void SendGetLockStep(LockstepGetLockStepNotify notify)
    {
        if (GameMain.s_netFight is not { } net) return;
        send(net, notify, GetFrames);
        if (IsLog(GameLogType.Net_Request, GetFrames))
            Log($"SendGetLockStep: To get Frame: {notify.nextStep}, MainID: {Main}, SubID: {GetFrames}");
    }

    /// <summary>Handles logic frames from the fight server, both live and missed ones.</summary>
    public static void Push_CallBack(Packet pck)
    {
        if (pck.MainID != Main) return;
        if (pck.SubID == MissedFrames) takeMissedFrames(pck);
        else if (pck.SubID == Frame) takeFrame(pck);
    }

    /// <summary>Serializes a message. Returns null if that fails.</summary>
    /// <param name="type">Any sub id that <see cref="Init"/> has registered for writing. It doesn't matter which one.</param>
    public static byte[]? Serialize(ProtocolMessage? msg, int type) => msg == null ? null : serialize(msg, type);

    /// <summary>
    /// Deserializes a message from the first <paramref name="len"/> bytes of a buffer. Returns null if the data is malformed.
    /// </summary>
    /// <param name="type">Any sub id that <see cref="Init"/> has registered for reading. It doesn't matter which one.</param>
    public static T? Deserialize<T>(byte[]? msg, int len, int type) where T : ProtocolMessage =>
        (T?)deserialize(MessageForm.Of(typeof(T)), msg, len, type);

    /// <summary>Deserializes a message for scripts.</summary>
    /// <param name="message">The name of the message's class, for example "RoomInitData".</param>
    public static ProtocolMessage? Deserialize(string message, byte[]? msg, int len, int type) =>
        deserialize(MessageForm.Of(message), msg, len, type);

    private static void send(NetBaseUtil net, ProtocolMessage notify, int subID)
    {
        if (Serialize(notify, subID) is { } body) net.InsertSendPacket(Main, (byte)subID, body, null);
    }

    private static void takeFrame(Packet pck)
    {
        LockstepLockStepUpdatePush push = s_nextFrame;
        bool isRead = read(MessageForm.Of(typeof(LockstepLockStepUpdatePush)), push, pck.ProtoBuf, pck.ProtoLen, Frame);
        if (isRead && push.playerActions.Count == 0 && push.Unknown == null)
        {
            s_emptyFrame.step = push.step;
            push.step = 0;
            push = s_emptyFrame;
        }
        else s_nextFrame = new LockstepLockStepUpdatePush();

        if (!isRead || !isFrame(push.step)) return;
        s_callBackLockStepUpdate?.Invoke(push);
        if (IsLog(GameLogType.Net_Push, Frame))
            Log($"Push_CallBack: Receive Frame: {push.step}, Action count: {push.playerActions.Count}, MainID: {Main}, SubID: {Frame}");
    }

    private static void takeMissedFrames(Packet pck)
    {
        if (Deserialize<LockstepSendLockStepPush>(pck.ProtoBuf, pck.ProtoLen, MissedFrames) is not { } push) return;
        if (!isFrame(push.currentStep)) return;
        foreach (FightLockStep data in push.datas)
        {
            if (!isFrame(data.step)) return;
        }
        s_callBackSendLockStep?.Invoke(push);
        if (IsLog(GameLogType.Net_Push, MissedFrames))
            Log($"Push_CallBack: To get Frame: {push.currentStep}, Frame count: {push.datas.Count}, Finished: {push.finish}, MainID: {Main}, SubID: {MissedFrames}");
    }

    private static bool isFrame(int step)
    {
        if (step >= 0 && step <= GameLogic.LastFrame) return true;
        GameUtil.LogError($"Net: ProtocolUtil.Push_CallBack: No battle has a frame {step}: what came with it is dropped !", GameUtil.CHANNEL_NET, true);
        return false;
    }

    private static byte[]? serialize(ProtocolMessage msg, int type)
    {
        try
        {
            s_memStreamWriter.SetLength(0);
            s_mapProtoWriter[type].Write(msg, s_memStreamWriter);
            return s_memStreamWriter.ToArray();
        }
        catch (Exception e)
        {
            GameUtil.LogError("Net: ProtocolUtil.Serialize: Serialize data failed !" + e.Message, GameUtil.CHANNEL_NET, true);
            return null;
        }
    }

    private static ProtocolMessage? deserialize(MessageForm? form, byte[]? msg, int len, int type)
    {
        ProtocolMessage? message = form?.New();
        return read(form, message, msg, len, type) ? message : null;
    }

    private static bool read(MessageForm? form, ProtocolMessage? message, byte[]? msg, int len, int type)
    {
        if (form != null && message != null && s_mapProtoReader.TryGetValue(type, out MessageReader? reader) && reader.Read(form, message, msg, len)) return true;
        GameUtil.LogError("Net: ProtocolUtil.Deserialize: Deserialize data failed !", GameUtil.CHANNEL_NET, true);
        return false;
    }

    private static bool IsLog(GameLogType type, int subID) => GameLog.s_logEnable && GameLog.IsLogNet(type, Main, subID);

    private static void Log(string text) => GameUtil.LogInfo("ProtocolUtil." + text, GameUtil.CHANNEL_NET, true);
}
