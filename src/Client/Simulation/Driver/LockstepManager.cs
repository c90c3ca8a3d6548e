using System;
using System.Collections.Generic;
using System.Text;
using QVEngine;

namespace Game;

/// <summary>Simulates the logic frames. The order of the steps must be the same on all clients.</summary>
public sealed partial class LockstepManager(ReplayManager replay)
{
    // The steps of a logic frame, in this order. If one of them throws an exception, the others still run.
    private static readonly Action<Battle>[] s_steps =
    [
        static battle => battle.match.BeforeSimulate(),
        static battle => battle.roles.BeforeSimulate(),
        static battle => battle.foods.BeforeSimulate(),
        static battle => battle.stars.BeforeSimulate(),
        static battle => battle.tools.BeforeSimulate(),
        static battle => battle.bullets.BeforeSimulate(),

        static battle => battle.lockstep.Act(battle.logicFrame),

        static battle => battle.match.Simulate(),
        static battle => battle.generator.Simulate(),
        static battle => battle.projectiles.Simulate(),
        static battle => battle.actionQuene.Simulate(),
        static battle => battle.framers.Simulate(),

        static battle => battle.roles.Simulate(),
        static battle => battle.foods.Simulate(),
        static battle => battle.tools.Simulate(),
        static battle => battle.stars.Simulate(),
        static battle => battle.holes.Simulate(),
        static battle => battle.bullets.Simulate(),
        static battle => battle.bridges.Simulate(),
        static battle => battle.grass.Simulate(),

        static _ => GameLogic.s_ui.Simulate(),
        static _ => RoleUI.s_damages.Simulate(),

        static battle => battle.lockstep.Record(),
        static battle => battle.match.AfterSimulate(),
        static battle => battle.sounds.Simulate(),
        static battle => GameMain.s_cameraController?.Simulate(battle.logicFrame),
    ];

    /// <summary>
    /// The interval, in logic frames, at which the client sends its state hash to the server. The server compares the hashes of all
    /// clients to detect desyncs.
    /// </summary>
    private const int HashFrames = 100;

    public readonly SimulateInterval interval = new();
    public readonly ClientSimulation simulation = new();
    public readonly ReplayManager replayManager = replay;

    /// <summary>The hash of the battle's state after the last logic frame.</summary>
    public int hash;

    /// <summary>
    /// The ids and hashes of all players and bots, then one hash each for food, tools, stars, holes, bullets and timers. <see cref="hash"/>
    /// combines these hashes.
    /// </summary>
    public List<int> hashes = [];

    public void Init()
    {
        simulation.Init();
        replayManager.Init(GameLogic.s_match.GetMaxFrame());
        int tables = GameMain.s_gameConfig.config.GetHash();
        GameUtil.LogInfo($"config hash = {tables}", GameUtil.CHANNEL_REPLAY, true);
        if (GameLogic.s_replayEnable) replayManager.CheckTables(tables);
        else replayManager.Describe(tables);
    }

    /// <summary>Does nothing, because this object is discarded together with its battle. Only kept because scripts may call it.</summary>
    public void Destroy() { }

    public void Simulate()
    {
        Battle battle = Battle.Current;
        if (battle.match.IsTimeUp())
        {
            simulation.ClearSendAndReceiveActions();
            return;
        }
        int frame = battle.logicFrame;
        bool replay = GameLogic.s_replayEnable;
        replayManager.BeginRecord(frame, replay);
        interval.Simulate();
        foreach (Action<Battle> step in s_steps) battle.Try(step);
        replayManager.EndRecord(frame, replay);
        if (LuaState.Watcher == null) return;
        // Store the new state. Otherwise, if a script has called this method, the watcher would report the changes of this logic frame as
        // changes made by the script.
        _state = StateOf(battle);
        if (frame == 0) RoleModel.ReportDisabledEvents();
    }

    /// <summary>Executes the players' actions in a logic frame. In a replay, they come from the recording.</summary>
    private void Act(int frame)
    {
        if (GameLogic.s_replayEnable)
        {
            replayManager.Simulate(frame);
            return;
        }
        bool sendsHash = frame > 0 && frame % HashFrames == 0;
        simulation.Simulate(sendsHash ? hash : 0, sendsHash);
    }

    private void Record()
    {
        ReplayFrame record = replayManager.frameCurrent!;
        record.fps = GameProfiler.s_nFps;
        record.rtt = GameProfiler.GetRtt();
        hash = record.hash = GetHash(hashes = record.hashes);
        if (GameLog.s_logReplayDetail) record.hashString = GetHashString();
        if (GameLogic.s_replayEnable) replayManager.CheckSum();
        else record.data = ReplayManager.InOrder(simulation.GetStepData());
    }

    /// <summary>
    /// Returns the state hash, which must be the same on all clients. Also adds the parts of the hash to the list, as described at
    /// <see cref="hashes"/>.
    /// </summary>
    public int GetHash(List<int> list)
    {
        Battle battle = Battle.Current;
        int roles = battle.roles.GetHash(list);
        int foods = battle.foods.GetHash(), tools = battle.tools.GetHash(), stars = battle.stars.GetHash();
        int holes = battle.holes.GetHash(), bullets = battle.bullets.GetHash(), framers = battle.framers.GetHash();
        list.Add(foods);
        list.Add(tools);
        list.Add(stars);
        list.Add(holes);
        list.Add(bullets);
        list.Add(framers);
        return roles ^ foods ^ tools ^ stars ^ holes ^ bullets ^ framers;
    }

    /// <summary>Returns the battle's state as readable text. To find the cause of a desync, compare the texts of two clients.</summary>
    public string GetHashString()
    {
        Battle battle = Battle.Current;
        var text = new StringBuilder();
        battle.roles.GetHashString(text);
        battle.foods.GetHashString(text);
        battle.tools.GetHashString(text);
        battle.stars.GetHashString(text);
        battle.holes.GetHashString(text);
        battle.bullets.GetHashString(text);
        battle.framers.GetHashString(text);
        battle.roles.GetFightString(text);
        return text.Append("{random=").Append(battle.random.Last).Append('}').ToString();
    }
}
