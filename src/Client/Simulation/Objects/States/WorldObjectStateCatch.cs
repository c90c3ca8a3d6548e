namespace Game;

/// <summary>Active while a role picks up a tool, which takes some time. <see cref="ToolModel"/> updates the progress.</summary>
public class WorldObjectStateCatch() : WorldObjectState(StateType.Catch)
{
    public int frame;

    // Only kept for scripts, and never read by the client. onCatch is true while the state is active, hasCatch is always false.
    public bool onCatch;
    public bool hasCatch;

    /// <summary>
    /// True once the role has stayed next to the tool for long enough. The tool starts to fly to the role in the next logic frame.
    /// </summary>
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
