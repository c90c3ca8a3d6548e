using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using QVEngine.LuaType;

namespace Game;

// Receives logic frames and runs them. Also runs the opening ceremony and the countdown.
public sealed partial class GameLogic
{
    /// <summary>The highest valid frame number. A battle would reach it after 100 minutes, but no battle lasts that long.</summary>
    public static readonly int LastFrame = 100 * 60 * GameConst.logicFramesPerSecond;

    private readonly List<Action> _afterFrame = [];
    private int _simulating;
    private bool _isBuilt;

    /// <summary>Whether a logic frame is being simulated.</summary>
    public bool IsSimulating => _simulating > 0;

    /// <summary>
    /// Runs an action immediately or, if a logic frame is being simulated, after that frame. Use this for actions that end the battle:
    /// the rest of the logic frame still needs the battle's data.
    /// </summary>
    internal void AfterFrame(Action work)
    {
        if (IsSimulating) _afterFrame.Add(work);
        else work();
    }

    /// <summary>Receives a logic frame from the fight server, or from <see cref="GameServer"/> in an offline battle.</summary>
    public void LockStepUpdate(LockstepLockStepUpdatePush push)
    {
        // Ignore the server's frames during a replay or while the client catches up. The logic frames then come from the replay or from the
        // list of missed frames.
        if (!isLogicEnable || s_replayEnable || s_reconnect || IsBehindGap(push.step)) return;
        lockStepUpdate(push.step, push.playerActions, true);
    }

    /// <summary>
    /// Returns true if a frame from the server must be dropped, because it isn't the next one. If a frame is missing, the battle stalls
    /// until the scripts call <see cref="StartReconnect"/>. Skipping the missing frame would desync this client.
    /// </summary>
    private bool IsBehindGap(int step)
    {
        int next = getNextLogicFrame();
        if (GameMain.s_netFight == null || step == next) return false;
        if (step == next + 1) GameUtil.LogError($"GameLogic.LockStepUpdate: Frame {next} from the server is missing. The battle stalls until the client has caught up.", GameUtil.CHANNEL_COMMON, true);
        return true;
    }

    /// <param name="receiveMove">Whether to read the local player's input in this frame.</param>
    public void lockStepUpdate(int step, List<FightPlayerAction> playerActions, bool receiveMove)
    {
        if (step < 0 || step > LastFrame)
        {
            GameUtil.LogError($"GameLogic.lockStepUpdate: Invalid frame number {step}. The frame is ignored.", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        // Mark the logic frame as running before calling CheckPre, because the scripts that CheckPre notifies run as part of this frame.
        _simulating++;
        try
        {
            s_logicFrame = step;
            if (!s_standAlone) this.Try(static logic => logic.CheckPre());
            GameProfiler.BeginProfiler_Logic(step);
            if (receiveMove) s_ui.Try(s_lockstep.simulation, static (ui, simulation) => ui.SampleInput(simulation));
            s_lockstep.simulation.Try((step, playerActions), static (simulation, received) => simulation.ReceiveLockStepActions(received.step, received.playerActions));
            Simulate();
            GameProfiler.EndProfiler_Logic(true);
        }
        finally
        {
            _simulating--;
        }
        EndFrame();
    }

    public void Simulate()
    {
#pragma warning disable RS0030 // Only used for rendering.
        s_renderDelay = 0;
#pragma warning restore RS0030
        if (isLogicEnable)
        {
            _simulating++;
            _hasRun = true;
            try
            {
                s_lockstep.Simulate();
                // The logic frame that decides the battle is never rendered, either.
                if ((JumpsAhead || !isLogicEnable) && Battle.Current.hasViews) SkipRendering();
            }
            finally
            {
                _simulating--;
            }
        }
        else
        {
            // The battle is over, but a client that is catching up may still receive later frames. Discard their actions.
            s_lockstep.simulation.ClearSendAndReceiveActions();
        }
#pragma warning disable RS0030 // Only used for rendering.
        s_interval = s_lockstep.interval.Interval;
#pragma warning restore RS0030
        EndFrame();
    }

    private void EndFrame()
    {
        if (IsSimulating) return;
        // Remove each action before running it. Otherwise, an action that runs a logic frame would run again at the end of that frame.
        while (_afterFrame.Count > 0)
        {
            Action work = _afterFrame[0];
            _afterFrame.RemoveAt(0);
            work.Try(static work => work());
        }
    }

    /// <summary>
    /// Notifies the scripts of the opening ceremony and the countdown. If the player has rejoined the battle, the scripts only get one
    /// notification, when the client has caught up and the countdown is over.
    /// </summary>
    public void CheckPre()
    {
        MatchMeta match = s_match.matchMeta;
        if (s_logicFrame == 0)
        {
            if (s_reconnect || c_reconnect_ever) c_reconnect = true;
            else GameUtil.SendNotification_StrObject(GameNotification.C2L_StartCeremony, null, false);
        }
        if (!c_reconnect)
        {
            if (s_logicFrame == match.ceremony_frame) GameUtil.SendNotification_StrObject(GameNotification.C2L_EndingCeremony, null, false);
            int frame = s_logicFrame - match.ceremony_frame - match.countdown_delay_frame;
            if (frame < 0 || frame > match.countdown_frame) return;
            StringIntDictionary body = GameMain.s_pool.RetrieveStrIntDictionary();
            body.SetValue("frame", frame);
            GameUtil.SendNotification_StrInt(GameNotification.C2L_UpdatePreCountdown, body, true);
        }
        else if (!s_reconnect && HasPreOver())
        {
            c_reconnect = false;
            GameUtil.SendNotification_StrObject(GameNotification.C2L_ReconnectSuccess, null, false);
        }
    }

    /// <summary>Whether the opening ceremony and the countdown are over, so that roles can move and fight.</summary>
    public bool HasPreOver() => s_logicFrame >= s_match.GetPreFrame();

    /// <summary>Whether the battle starts with a ceremony. Replays, offline battles and clients that are catching up skip it.</summary>
    public bool HasCeremony => !s_reconnect && !s_replayEnable && !s_standAlone;

    public void StartCeremony() => s_roles.StartCeremony();
    public void EndingCeremony() { }

    // The following four methods return whole seconds.
    public static int GetTimeSecondPassed(int logicFrame) => logicFrame / GameConst.logicFramesPerSecond;
    public static int GetCurTimeSecondPassed() => GetTimeSecondPassed(s_logicFrame);
    public static int GetTimeSecondLeft(int logicFrame) => s_match.GetTimeSecondLeft(logicFrame);
    public static int GetCurTimeSecondLeft() => GetTimeSecondLeft(s_logicFrame);

    public void BeforeSceneAndRoleInit()
    {
        clear(false);
        s_match.ProcessTeams();
        s_actionPool.Init();
        s_lockstep.Init();
    }

    public void AfterSceneAndRoleInit()
    {
        s_match.ProcessRoles();
        s_roles.InitStatus();
        // In a star battle, this turns the roles of one team around, so that the teams face each other.
        s_match.AdjustRoles();
        s_ui.Init();
        if (HasCeremony) StartCeremony();
        _isBuilt = true;
        EnableLogic(true);
        EnableRender(true);
    }

    /// <summary>Returns whether the battle has finished loading, so that logic frames can run. If not, logs an error.</summary>
    internal bool IsBuilt(string caller)
    {
        if (!_isBuilt) GameUtil.LogError($"{caller}: The battle is still loading. Start it in the finishCallback of GameMain.Init.", GameUtil.CHANNEL_COMMON, true);
        return _isBuilt;
    }

    public void Destroy()
    {
        ReleaseFrames();
        clear(true);
        s_ui.Destroy();
    }

    /// <param name="bClearAll">Whether to also reset the flags for rejoining a battle and catching up.</param>
    public void clear(bool bClearAll)
    {
        s_logicFrame = s_renderFrame = 0;
        if (bClearAll) c_reconnect_ever = s_reconnect = s_relogin = false;
        s_reconnectted = s_forceQuit = s_errorStep = s_simulateStart = false;
#pragma warning disable RS0030 // Only used for rendering.
        s_interval = FrameTime;
#pragma warning restore RS0030
        EnableLogic(false);
        EnableRender(false);
    }
}
