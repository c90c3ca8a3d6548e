using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>What a logic frame does, in the one order that all clients share.</summary>
public sealed partial class LockstepManager(ReplayManager replay)
{
    /// <summary>In every so many frames the server gets the hash of the frame before, to compare it with those of the others.</summary>
    private const int HashFrames = 100;

    public readonly SimulateInterval interval = new();
    public readonly ClientSimulation simulation = new();
    public readonly ReplayManager replayManager = replay;

    /// <summary>Of the state after the last frame.</summary>
    public int hash;

    /// <summary>The parts of that hash.</summary>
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

    /// <summary>For scripts: it goes with its battle.</summary>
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
        ReplayFrame record = replayManager.BeginRecord(frame, replay);
        interval.Simulate();

        battle.match.BeforeSimulate();
        battle.roles.BeforeSimulate();
        battle.foods.BeforeSimulate();
        battle.stars.BeforeSimulate();
        battle.tools.BeforeSimulate();
        battle.bullets.BeforeSimulate();

        if (replay) replayManager.Simulate(frame);
        else
        {
            ReplayFrame? last = frame > 0 && frame % HashFrames == 0 ? replayManager.GetFrame(frame - 1) : null;
            simulation.Simulate(last?.hash ?? 0, last != null);
        }

        battle.match.Simulate();
        battle.generator.Simulate();
        battle.projectiles.Simulate();
        battle.actionQuene.Simulate();
        battle.framers.Simulate();

        battle.roles.Simulate();
        battle.foods.Simulate();
        battle.tools.Simulate();
        battle.stars.Simulate();
        battle.holes.Simulate();
        battle.bullets.Simulate();
        battle.bridges.Simulate();
        battle.grass.Simulate();

        GameLogic.s_ui.Simulate();
        RoleUI.s_damages.Simulate();

        record.fps = GameProfiler.s_nFps;
        record.rtt = GameProfiler.GetRtt();
        hash = record.hash = GetHash(hashes = record.hashes);
        if (GameLog.s_logReplayDetail) record.hashString = GetHashString();
        if (replay) replayManager.CheckSum();
        else record.data = ReplayManager.InOrder(simulation.GetStepData());

        battle.match.AfterSimulate();
        GameMain.s_cameraController?.Simulate(frame);
        replayManager.EndRecord(frame, replay);
    }

    /// <summary>What all clients must agree on, and its parts: id and hash of each role, then a number for each kind of thing.</summary>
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

    /// <summary>The state as text, for those who look for a difference.</summary>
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
        return text.ToString();
    }
}
