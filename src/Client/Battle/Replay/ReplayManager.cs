namespace Game;

/// <summary>Records a battle, so that it can be played again.</summary>
public partial class ReplayManager
{
    public readonly ReplayInfo info = new();

    public virtual void SaveReplay() { }

    /// <summary>Saves it as text that also says what the battle looked like.</summary>
    public virtual void SaveReplay2() { }

    /// <summary>The file that was saved last, or null.</summary>
    public virtual byte[]? LoadReplayData() => null;
}

/// <summary>What a replay says about its battle.</summary>
public partial class ReplayInfo
{
    /// <summary>Where the replay of a battle goes that went wrong. Scripts set it.</summary>
    public string errorLogUrl = "";
}
