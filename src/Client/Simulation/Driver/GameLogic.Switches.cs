namespace Game;

public sealed partial class GameLogic
{
    private bool isLogicEnable, isRenderEnable;
    private bool _errorStep, _reconnectted, _hasRun;

    /// <summary>
    /// Set if this client joined the battle late. Stays true until the client has caught up and the countdown is over. Meanwhile, scripts
    /// aren't notified of the opening ceremony and the countdown.
    /// </summary>
    public bool c_reconnect;

    /// <summary>Set by scripts if the player has rejoined this battle after a disconnect.</summary>
    public bool c_reconnect_ever { get => Battle.Current.setup.reconnectEver; set => Battle.Current.setup.reconnectEver = value; }

    /// <summary>True while the client catches up on missed frames, whether it joined late or lost its connection.</summary>
    public static bool s_reconnect { get => Battle.Current.setup.reconnect; set => Battle.Current.setup.reconnect = value; }

    /// <summary>Despite its name, this only stops the HUD from updating the displayed round-trip time.</summary>
    public static bool s_forceQuit;

    /// <summary>Kept for scripts. The client doesn't use it.</summary>
    public static int s_logicBeginFrame;

    /// <summary>Whether the player is rejoining the battle from the lobby, rather than just reconnecting.</summary>
    public static bool s_relogin { get => Battle.Current.setup.relogin; set => Battle.Current.setup.relogin = value; }

    /// <summary>Set by scripts after a desync, so that the replay is uploaded for analysis at the end of the battle.</summary>
    public static bool s_errorStep { get => Battle.Current.logic._errorStep; set => Battle.Current.logic._errorStep = value; }

    /// <summary>Whether the roles have been notified that the player has reconnected.</summary>
    public static bool s_reconnectted { get => Battle.Current.logic._reconnectted; set => Battle.Current.logic._reconnectted = value; }

    /// <summary>Turns the simulation of logic frames on or off.</summary>
    public void EnableLogic(bool enable) => isLogicEnable = enable;
    public bool IsLogicEnable() => isLogicEnable;

    /// <summary>Turns the rendering of the battle on or off.</summary>
    public void EnableRender(bool enable) => isRenderEnable = enable;
    public bool IsRenderEnable() => isRenderEnable;

    public void AfterReconnect()
    {
        if (s_reconnectted) return;
        s_roles.AfterReconnect();
        s_reconnectted = true;
    }
}
