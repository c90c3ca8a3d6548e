namespace Zorva.Engine;

/// <summary>Something that a coroutine can wait for.</summary>
public abstract class Wait
{
    public abstract bool IsDone { get; }

    /// <summary>Waits for the end of the current frame, after rendering.</summary>
    public static Wait EndOfFrame { get; } = new EndOfFrameWait();

    /// <summary>Waits for a number of seconds of game time, at least until the next frame.</summary>
    public static Wait Seconds(float gameTime) => new SecondsWait(gameTime);

    private sealed class EndOfFrameWait : Wait
    {
        public override bool IsDone => true;
    }

    private sealed class SecondsWait(float seconds) : Wait
    {
        // The wait ends slightly early, so that rounding errors don't turn a wait of two frames into three.
        private readonly double _due = Time.Exact + seconds - 0.0001;

        public override bool IsDone => Time.Exact >= _due;
    }
}
