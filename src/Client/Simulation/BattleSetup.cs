namespace Game;

/// <summary>
/// Settings that scripts choose before a battle. The settings for rejoining are reset when the battle ends. All others are kept for the next
/// battle.
/// </summary>
public sealed class BattleSetup
{
    /// <summary>Whether the battle is offline. In offline battles, <see cref="GameServer"/> replaces the relay server.</summary>
    public bool standAlone;

    // For rejoining a running battle. GameLogic.Switches.cs explains each setting.
    public bool reconnect, relogin, reconnectEver;

    /// <summary>Whether to run the battle without rendering it.</summary>
    public bool withoutViews;

    // The names of the scene objects that mark where the roles stand after the battle: their parent, and the beginning of their own names.
    public string rolePlaces = "Position", rolePlace = "Role_0";

    /// <summary>
    /// Whether each role event is enabled at the start of a battle, indexed by <see cref="EventMessageType"/>. Scripts enable them while they
    /// are loading.
    /// </summary>
    internal bool[] enabledRoleEvents = [];

    // For playing a replay. GameLogic.Replay.cs explains each setting.
    public bool replayEnable, replayPause, replaySpeedEnable, replayDirectToEnable;
    public int replaySpeed = 60;
    public int replayStep = 1;
    public int replayDirectToFrame;
#pragma warning disable RS0030 // In seconds, and not used by the simulation.
    public float replayDelay;
#pragma warning restore RS0030
}
