namespace Game;

/// <summary>
/// Settings that scripts make before a battle. Most keep their values for the next battle; only those for rejoining are reset at
/// the end.
/// </summary>
public sealed class BattleSetup
{
    /// <summary>An offline battle: <see cref="GameServer"/> starts the logic frames instead of a fight server.</summary>
    public bool standAlone;

    // For rejoining a running battle. reconnect: the client is catching up. relogin: the client was restarted before that.
    // reconnectEver: the client has rejoined this battle at least once.
    public bool reconnect, relogin, reconnectEver;

    /// <summary>Runs the battle without rendering it.</summary>
    public bool withoutViews;

    // The playback of a replay. GameLogic.Replay.cs explains each setting.
    public bool replayEnable, replayPause, replaySpeedEnable, replayDirectToEnable;
    public int replaySpeed = 60;
    public int replayStep = 1;
    public int replayDirectToFrame;
#pragma warning disable RS0030 // In seconds, and not used by the simulation.
    public float replayDelay;
#pragma warning restore RS0030
}
