using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using QVEngine.LuaType;

namespace Game;

// Where frames come from, and what surrounds their simulation.
public sealed partial class GameLogic
{
    /// <summary>100 minutes: no battle lasts longer, so a later frame is none.</summary>
    public static readonly int LastFrame = 100 * 60 * GameConst.logicFramesPerSecond;

    private readonly List<Action> _afterFrame = [];
    private int _simulating;
    private bool _isBuilt;

    /// <summary>A logic frame is under way.</summary>
    public bool IsSimulating => _simulating > 0;

    /// <summary>Runs at once or, while a frame is simulated, behind it and in the order of the calls: a frame needs its battle to the end.</summary>
    internal void AfterFrame(Action work)
    {
        if (IsSimulating) _afterFrame.Add(work);
        else work();
    }

    /// <summary>Takes a frame of the fight server or of its stand-in.</summary>
    public void LockStepUpdate(LockstepLockStepUpdatePush push)
    {
        // A replay or a catch-up makes its frames itself.
        if (!isLogicEnable || s_replayEnable || s_reconnect || IsBehindGap(push.step)) return;
        lockStepUpdate(push.step, push.playerActions, true);
    }

    /// <summary>
    /// A frame of the server that was damaged on its way is missing. Without it the battle would go another way than
    /// everybody's, so it stands still until the scripts catch up.
    /// </summary>
    private bool IsBehindGap(int step)
    {
        int next = getNextLogicFrame();
        if (GameMain.s_netFight == null || step == next) return false;
        if (step == next + 1) GameUtil.LogError($"GameLogic.LockStepUpdate: Frame {next} is missing !", GameUtil.CHANNEL_COMMON, true);
        return true;
    }

    /// <param name="receiveMove">Whether the player on this machine can steer in this frame.</param>
    public void lockStepUpdate(int step, List<FightPlayerAction> playerActions, bool receiveMove)
    {
        if (step < 0 || step > LastFrame)
        {
            GameUtil.LogError($"GameLogic.lockStepUpdate: No battle has a frame {step} !", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        // The scripts hear of the countdown inside the frame too.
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
#pragma warning disable RS0030 // The pace of pictures.
        s_renderDelay = 0;
#pragma warning restore RS0030
        if (isLogicEnable)
        {
            _simulating++;
            _hasRun = true;
            try
            {
                s_lockstep.Simulate();
            }
            finally
            {
                _simulating--;
            }
        }
        else
        {
            // Of frames behind the one that decided the battle: whoever catches up gets them, too.
            s_lockstep.simulation.ClearSendAndReceiveActions();
        }
#pragma warning disable RS0030 // The pace of pictures.
        s_interval = s_lockstep.interval.Interval;
#pragma warning restore RS0030
        EndFrame();
    }

    private void EndFrame()
    {
        if (IsSimulating) return;
        // Each may ask for more, which then runs at once. One that fails isn't tried again in every frame to come.
        while (_afterFrame.Count > 0)
        {
            Action work = _afterFrame[0];
            _afterFrame.RemoveAt(0);
            work.Try(static work => work());
        }
    }

    /// <summary>Tells the scripts of the opening ceremony and the countdown.</summary>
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

    /// <summary>Roles may move and fight.</summary>
    public bool HasPreOver() => s_logicFrame >= s_match.GetPreFrame();

    /// <summary>The battle begins with a ceremony.</summary>
    public bool HasCeremony => !s_reconnect && !s_replayEnable && !s_standAlone;

    public void StartCeremony() => s_roles.StartCeremony();
    public void EndingCeremony() { }

    // Each counts whole seconds.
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
        // The other side of the map looks the other way, whoever watches.
        s_match.AdjustRoles();
        s_ui.Init();
        if (HasCeremony) StartCeremony();
        _isBuilt = true;
        EnableLogic(true);
        EnableRender(true);
    }

    /// <summary>Whether frames can begin. If not, the log says who came too early.</summary>
    internal bool IsBuilt(string caller)
    {
        if (!_isBuilt) GameUtil.LogError($"{caller}: The battle still loads: it can begin when GameMain.Init calls back !", GameUtil.CHANNEL_COMMON, true);
        return _isBuilt;
    }

    public void Destroy()
    {
        ReleaseFrames();
        clear(true);
        s_ui.Destroy();
    }

    /// <param name="bClearAll">Also whether it was joined again.</param>
    public void clear(bool bClearAll)
    {
        s_logicFrame = s_renderFrame = 0;
        if (bClearAll) c_reconnect_ever = s_reconnect = s_relogin = false;
        s_reconnectted = s_forceQuit = s_errorStep = s_simulateStart = false;
#pragma warning disable RS0030 // The pace of pictures.
        s_interval = FrameTime;
#pragma warning restore RS0030
        EnableLogic(false);
        EnableRender(false);
    }
}
