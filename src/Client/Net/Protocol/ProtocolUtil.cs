using com.quorvanel.zorva.protocol.game;

namespace Game;

public delegate void LockStepAction_CallBack(LockstepLockStepUpdatePush push);

public delegate void SendLockStep_CallBack(LockstepSendLockStepPush push);

/// <summary>What the battle says to the fight server and hears from it.</summary>
public static class ProtocolUtil
{
    private static LockStepAction_CallBack? s_callBackLockStepUpdate;
    private static SendLockStep_CallBack? s_callBackSendLockStep;

    public static void Init() { }

    /// <summary>Who runs a frame.</summary>
    public static void SetCallBack_LockStepUpdate(LockStepAction_CallBack? callBack) => s_callBackLockStepUpdate = callBack;

    /// <summary>Who takes the frames that were missed.</summary>
    public static void SetCallBack_GetLockStep(SendLockStep_CallBack? callBack) => s_callBackSendLockStep = callBack;

    /// <summary>Sends what the player does. The message may be filled anew right afterwards.</summary>
    public static void SendLockStepActionNotify(LockstepLockStepActionNotify notify) { }

    /// <summary>Asks for missed frames.</summary>
    public static void SendGetLockStep(LockstepGetLockStepNotify notify) { }

    /// <summary>Handles the frames that the fight server sends.</summary>
    public static void Push_CallBack(Packet pck)
    {
        s_callBackLockStepUpdate?.Invoke(new LockstepLockStepUpdatePush());
        s_callBackSendLockStep?.Invoke(new LockstepSendLockStepPush());
    }
}
