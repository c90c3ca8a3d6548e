namespace Game;

/// <summary>Picking up a tool. The tool counts how long it takes.</summary>
public class WorldObjectStateCatch() : WorldObjectState(StateType.Catch)
{
    public int frame;

    /// <summary>Still within reach.</summary>
    public bool onCatch;
    public bool hasCatch;

    /// <summary>The next frame completes it.</summary>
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
