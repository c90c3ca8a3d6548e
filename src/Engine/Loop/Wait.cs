namespace Zorva.Engine;

/// <summary>Something that a routine can wait for.</summary>
public abstract class Wait
{
    public abstract bool IsDone { get; }

    /// <summary>The end of the current frame, after everything is drawn.</summary>
    public static Wait EndOfFrame { get; } = new EndOfFrameWait();

    /// <summary>The first frame in which so much game time has passed from now on, and never the current one.</summary>
    public static Wait Seconds(float gameTime) => new SecondsWait(gameTime);

    private sealed class EndOfFrameWait : Wait
    {
        public override bool IsDone => true;
    }

    private sealed class SecondsWait(float seconds) : Wait
    {
        // A little early: a wait of two frames must not take three because the sum of their lengths is rounded.
        private readonly double _due = Time.Exact + seconds - 0.0001;

        public override bool IsDone => Time.Exact >= _due;
    }
}
