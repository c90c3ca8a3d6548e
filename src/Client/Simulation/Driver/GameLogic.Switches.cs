namespace Game;

public sealed partial class GameLogic
{
    private bool isLogicEnable, isRenderEnable;
    private bool _errorStep, _reconnectted, _hasRun;

    /// <summary>The battle's first frame came while this client caught up, so it says nothing of the opening.</summary>
    public bool c_reconnect;

    /// <summary>Set by scripts when the battle is joined again.</summary>
    public bool c_reconnect_ever { get => Battle.Current.setup.reconnectEver; set => Battle.Current.setup.reconnectEver = value; }

    /// <summary>Missed frames are being caught up.</summary>
    public static bool s_reconnect { get => Battle.Current.setup.reconnect; set => Battle.Current.setup.reconnect = value; }

    /// <summary>The battle's delay is no longer shown.</summary>
    public static bool s_forceQuit;

    /// <summary>For scripts only.</summary>
    public static int s_logicBeginFrame;

    /// <summary>The program was started anew while the battle ran.</summary>
    public static bool s_relogin { get => Battle.Current.setup.relogin; set => Battle.Current.setup.relogin = value; }

    /// <summary>Something went wrong in this battle: its replay is sent to whoever wants to know why.</summary>
    public static bool s_errorStep { get => Battle.Current.logic._errorStep; set => Battle.Current.logic._errorStep = value; }

    /// <summary>The roles know that the player is back.</summary>
    public static bool s_reconnectted { get => Battle.Current.logic._reconnectted; set => Battle.Current.logic._reconnectted = value; }

    /// <summary>Lets frames be simulated.</summary>
    public void EnableLogic(bool enable) => isLogicEnable = enable;
    public bool IsLogicEnable() => isLogicEnable;

    /// <summary>Lets the battle be drawn.</summary>
    public void EnableRender(bool enable) => isRenderEnable = enable;
    public bool IsRenderEnable() => isRenderEnable;

    public void AfterReconnect()
    {
        if (s_reconnectted) return;
        s_roles.AfterReconnect();
        s_reconnectted = true;
    }
}
