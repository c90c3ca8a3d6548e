/*
 * Lets scripts steer the course of a battle through events whose handlers AddBattleFlow puts in
 * the shared listener table. Steps that must not interrupt a running logic frame go through
 * AfterFrame. Finishing runs from L2C_BattleFinishHandler to FinishBattle, which saves the replay,
 * uploads it if required and then calls GameMain.Destroy. The replay has to be dealt with before
 * Destroy, because that leaves the battle and releases its assets.
 */
using QVEngine.LuaType;

namespace Game;

// Handles requests from scripts to remove all stars for extra time, to prepare the status displays of roles, to stop the simulation, and to
// end the battle.
public static partial class EventHandler
{
    private static void AddBattleFlow()
    {
        Set(EventMessageType.MatchStartExtra, MatchStartExtraHandler);
        Set(EventMessageType.L2C_BattlePanelInit, L2C_BattlePanelInitHandler);
        Set(EventMessageType.L2C_BattleStop, L2C_BattleStopHandler);
        Set(EventMessageType.L2C_BattleFinish, L2C_BattleFinishHandler);
    }

    private static void LogFlow(EventMessageType type)
    {
        if (EventLog.IsOn(type)) EventLog.Write($"EventHandler.{type}Handler: , Logic frame: {GameLogic.s_logicFrame}");
    }

    private static void MatchStartExtraHandler(ObjectDictionary? data)
    {
        GameLogic.s_match.mode.MatchStartExtraHandler();
        LogFlow(EventMessageType.MatchStartExtra);
    }

    private static void L2C_BattlePanelInitHandler(ObjectDictionary? data)
    {
        LogFlow(EventMessageType.L2C_BattlePanelInit);
        // An index without a role and a view without a ui are skipped, so the loop also works when
        // nothing is displayed.
        for (int i = 0; i < GameLogic.s_roles.RoleCount; i++) GameLogic.s_roles.GetByIndex(i)?.view.Try(static view => view.ui?.InitPanel());
        GameLogic.s_roles.player?.SetSkillState(false);
        if (!GameLogic.s_relogin) return;
        GameMain.s_gameLogic.AfterReconnect();
        // Reset these flags, so that the next reconnection is handled as well.
        GameLogic.s_relogin = GameLogic.s_reconnectted = false;
    }

    private static void L2C_BattleStopHandler(ObjectDictionary? data)
    {
        LogFlow(EventMessageType.L2C_BattleStop);
        GameMain.s_gameLogic.EnableLogic(false);
        // Stop rendering only after the current logic frame is complete.
        GameMain.s_gameLogic.AfterFrame(static () => GameMain.s_gameLogic.EnableRender(false));
    }

    private static void L2C_BattleFinishHandler(ObjectDictionary? data)
    {
        LogFlow(EventMessageType.L2C_BattleFinish);
        GameMain.s_gameLogic.AfterFrame(FinishBattle);
    }

    private static void FinishBattle()
    {
        // EndBattle also leaves the battle, for example through AfterAccount, so a finish request
        // that runs after that must not save or upload again.
        if (Battle.Current.IsLeft) return;
        if (!GameLogic.s_replayEnable)
        {
            ReplayManager replay = GameLogic.s_lockstep.replayManager;
            if (replay.GetFrameCount() > 0)
            {
                replay.SaveReplay();
                if (GameLog.s_logReplayDetail) replay.SaveReplay2();
            }
            // This has to follow SaveReplay, because Upload reads the saved data back. An error
            // step is enough on its own, while a distributed version also needs
            // s_forceUploadReplay.
            if (GameLogic.s_errorStep || (GameConst.s_versionIsDistribute && GameConst.s_forceUploadReplay)) Upload(replay);
            GameDataCollect.EndDataCollect();
        }
        GameMain.s_gameMain?.Destroy();
    }

    /// <summary>
    /// Tries the url first, then the saved data, then the transfer, so at most one message is
    /// logged per call. Success is logged only if HttpPut returns true.
    /// </summary>
    private static void Upload(ReplayManager replay)
    {
        const string Sending = "EventHandler.L2C_BattleFinishHandler: Send error replay to server";
        string? url = replay.info.errorLogUrl;
        if (string.IsNullOrEmpty(url)) GameUtil.LogError(Sending + " failed: Invalid url !", GameUtil.CHANNEL_REPLAY, true);
        else if (!replay.IsSaved || replay.LoadReplayData() is not { } bytes) GameUtil.LogError(Sending + " failed: Invalid replay data !", GameUtil.CHANNEL_REPLAY, true);
        else if (GameMain.s_netHttp?.HttpPut(url, bytes, null, null) == true)
            GameUtil.LogInfo($"{Sending}: {url} success !", GameUtil.CHANNEL_REPLAY, true);
    }
}
