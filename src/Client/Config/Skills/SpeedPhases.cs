namespace Game;

/// <summary>How a push or a shot moves: it gathers speed for t0 logic frames, keeps it for t1 and loses it for t2.</summary>
public sealed class SpeedPhases
{
    /// <summary>For each logic frame. Negative to pull.</summary>
    public Fix speed;
    public ExpressionNode? nodeSpeed;
    public int t0;
    public ExpressionNode? nodeT0;
    public int t1;
    public ExpressionNode? nodeT1;
    public int t2;
    public ExpressionNode? nodeT2;

    /// <summary>They stand among the other keys of the row.</summary>
    public static SpeedPhases Read(ConfigRow row) => new()
    {
        speed = row.Hundredths("speed"),
        nodeSpeed = row.Formula("speed"),
        t0 = row.Int("t0"),
        nodeT0 = row.Formula("t0"),
        t1 = row.Int("t1"),
        nodeT1 = row.Formula("t1"),
        t2 = row.Int("t2"),
        nodeT2 = row.Formula("t2"),
    };
}
