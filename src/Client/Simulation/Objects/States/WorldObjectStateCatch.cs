namespace Game;

/// <summary>The state of picking up a tool, which takes a role some time. The tool itself updates the fields of this class.</summary>
public class WorldObjectStateCatch() : WorldObjectState(StateType.Catch)
{
    public int frame;

    /// <summary>Whether the tool is still within reach.</summary>
    public bool onCatch;
    public bool hasCatch;

    /// <summary>Whether the role gets the tool in the next logic frame.</summary>
    public bool catchFinishCache;

    public override void Reset()
    {
        frame = 0;
        onCatch = hasCatch = catchFinishCache = false;
    }

    public override void Init()
    {
        Reset();
        frame = 1;
        onCatch = true;
    }
}
