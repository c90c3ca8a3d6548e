using com.quorvanel.zorva.protocol.game;
using Zorva.Engine;

namespace Game;

// The connections to servers. Scripts decide which one a battle uses, and when to connect.
public sealed partial class GameMain
{
    private const int FightReconnects = 3;

    /// <summary>The connection to the fight server of the current battle, or null if the battle is offline.</summary>
    public static NetBaseUtil? s_netFight;

    public static NetHttpUtil? s_netHttp;
    public static NetTcpUtil? s_netGame;
    public static NetTcpUtil? s_netFight_Tcp;
    public static NetUdpUtil? s_netFight_Udp;

    private static void AddEndpoints()
    {
        s_netHttp = s_goNetHttp!.Add<NetHttpUtil>();
        s_netGame = AddEndpoint<NetTcpUtil>(s_goNetGame!);
        s_netFight_Tcp = AddEndpoint<NetTcpUtil>(s_goNetFight_Tcp!);
        s_netFight_Tcp.SetNetReConnectTimes(FightReconnects);
        s_netFight_Udp = AddEndpoint<NetUdpUtil>(s_goNetFight_Udp!);

        ProtocolUtil.Init();
        ProtocolUtil.SetCallBack_LockStepUpdate(static push => s_gameLogic.LockStepUpdate(push));
        ProtocolUtil.SetCallBack_GetLockStep(static push => s_gameLogic.SendLockStep(push));
        GameServer.SetCallBack_LockStepUpdate(static push => s_gameLogic.LockStepUpdate(push));
    }

    private static T AddEndpoint<T>(SceneObject o) where T : NetBaseUtil, new()
    {
        T endpoint = o.Add<T>();
        endpoint.SetEventCSCallBack(ProtocolUtil.Push_CallBack);
        endpoint.AddEventCSFilter((int)LockstepCommand.LOCKSTEP_MAIN, (int)LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH);
        endpoint.AddEventCSFilter((int)LockstepCommand.LOCKSTEP_MAIN, (int)LockstepSubCommand.LOCKSTEP_SUB_SEND_LOCK_STEP_PUSH);
        endpoint.SetNetStateType(NetStateType.Disconnect);
        return endpoint;
    }

    // With these methods, scripts can postpone the handling of packets that arrive from the fight server. They do nothing in an offline
    // battle.
    public static void EnableNetFight(bool enable) => s_netFight?.SetPacketEnable(enable);
    public static void AddNetFight_PacketPass(int mainID, int subID) => s_netFight?.AddPacketPass(mainID, subID);
    public static void ClearNetFight_PacketPass() => s_netFight?.ClearPacketPass();
    public static void AddNetFight_PacketHold(int mainID, int subID) => s_netFight?.AddPacketHold(mainID, subID);
    public static void ClearNetFight_PacketHold() => s_netFight?.ClearPacketHold();
}
