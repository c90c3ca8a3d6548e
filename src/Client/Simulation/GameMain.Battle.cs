using System;
using System.Collections.Generic;
using QVEngine;
using Zorva.Engine;

namespace Game;

// Starts and ends battles.
public sealed partial class GameMain
{
    private static readonly Dictionary<string, string> s_loadingFlag = new() { ["holdProcess"] = "true" };

    /// <summary>Creates a battle with the settings chosen by scripts, and makes it the current one.</summary>
    public void PreInit()
    {
        if (s_gameLogic.IsSimulating)
        {
            GameUtil.LogError("GameMain.PreInit: A battle can't start during a logic frame of another one. Start it in \"gameUpdate\".", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        // Scripts have already chosen these settings for the new battle. Drop may reset them, so restore them afterwards.
        BattleSetup setup = Battle.Current.setup;
        var wanted = (setup.reconnect, setup.relogin, setup.reconnectEver, s_netFight);
        Battle.Drop();
        (setup.reconnect, setup.relogin, setup.reconnectEver, s_netFight) = wanted;

        Packet.s_bIsInFight = true;
        Battle battle = Battle.Begin();
        battle.hasViews = !battle.setup.withoutViews;
        s_pool.Init();
        EventHandler.Init();
        MathUtil.SetRandomSeed(s_gameConfig.commonConfig.seed, battle.lockstep.replayManager.RecordRandomData);
        s_framers.SetRecordFunc(battle.lockstep.replayManager.RecordFramerData);
        s_framers.Init();
        battle.match.Init();
        GameProfiler.Init();
    }

    /// <summary>Loads the battle's assets, then builds the battle.</summary>
    /// <param name="finishCallback">Called when the battle is built. If it can't be built, scripts receive "MapInitFailed" instead.</param>
    public void Init(EngineEventHandler? finishCallback, EngineEventHandler? processCallback)
    {
        Battle battle = Battle.Current;
        if (!battle.match.IsReady)
        {
            GameUtil.SendNotification_StrObject(GameNotification.C2L_MapInitFailed, null, false);
            return;
        }
        s_resNumber = 0;
        s_mapRes.Clear();
        s_gameConfig.LoadRes(s_mapRes);
        s_gameRole.LoadRes(s_mapRes);
        s_gameScene.LoadRes(s_mapRes);
        battle.match.LoadRes(s_mapRes);
        s_listRes.Clear();
        s_listRes.AddRange(s_mapRes.Keys);
        s_mapRes.Clear();
        s_assetsManager.LoadAssets(s_listRes, sender => Build(battle, sender, finishCallback), processCallback, s_loadingFlag);
        GameUtil.LogInfo("GameMain.LoadRes complete !", GameUtil.CHANNEL_MAIN, true);
    }

    private static void Build(Battle battle, object? sender, EngineEventHandler? finishCallback)
    {
        // The battle may have been ended while it was loading.
        if (battle != Battle.Current || battle.IsLeft) return;
        if (!s_gameConfig.Init())
        {
            GameUtil.LogError("GameMain.Init: Game config init failed !", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        try
        {
            s_gameLogic.BeforeSceneAndRoleInit();
            s_gameRole.Init();
            s_gameScene.Init();
            s_gameLogic.AfterSceneAndRoleInit();
            s_gameServer.Init();
        }
        catch (Exception e)
        {
            // Without this notification, the player would wait forever.
            EngineLog.Error(e);
            GameUtil.SendNotification_StrObject(GameNotification.C2L_MapInitFailed, null, false);
            return;
        }
        GameDataCollect.StartDataCollect();
        EngineLoop.Current?.Picture.Prepare();
        GameUtil.LogInfo("GameMain.Init complete !", GameUtil.CHANNEL_MAIN, true);
        finishCallback?.Invoke(sender);
    }

    /// <summary>
    /// Ends the battle. If a logic frame is being simulated, completes that frame first. The players' and bots' roles are kept for the
    /// results screen.
    /// </summary>
    public new void Destroy() => s_gameLogic.AfterFrame(EndBattle);

    private static void EndBattle()
    {
        if (Battle.Current.IsLeft) return;
        Battle.Current.Leave();
        s_gameConfig.ClearAll();
        s_assetsManager.DestroyAllAssets();
        s_resNumber = 0;
        GameUtil.MemoryGC();
    }

    /// <summary>
    /// Ends the battle if it is still running, then releases it and its roles. Scripts call this when the player closes the results screen.
    /// </summary>
    public void AfterAccount() => s_gameLogic.AfterFrame(static () =>
    {
        EndBattle();
        Battle.Drop();
    });

    // Called by scripts at the start and end of the opening ceremony, during which the camera flies over the arena.
    public void StartCeremony() => s_cameraController?.StartCeremony();
    public void EndingCeremony() => s_cameraController?.EndingCeremony();
}
