namespace Game;

/// <summary>The switches that scripts turn before a battle. Nothing turns them back.</summary>
public sealed class BattleSetup
{
    /// <summary>No server: this machine makes the frames itself.</summary>
    public bool standAlone;

    // Coming back into a battle that went on: catching up with it, after the program was started anew, and whether it was joined again at all.
    public bool reconnect, relogin, reconnectEver;

    /// <summary>Leaves out all that is only seen.</summary>
    public bool withoutViews;

    // Playing back a recorded battle.
    public bool replayEnable, replayPause, replaySpeedEnable, replayDirectToEnable;
    public int replaySpeed = 60;
    public int replayStep = 1;
    public int replayDirectToFrame;
#pragma warning disable RS0030 // Seconds before the first frame is shown.
    public float replayDelay;
#pragma warning restore RS0030
}
