namespace Game;

/// <summary>
/// Speed of a push or a bullet in three phases: it accelerates for t0 logic frames, keeps its speed for t1 logic frames, and slows down for
/// t2 logic frames.
/// </summary>
public sealed class SpeedPhases
{
    /// <summary>Maximum speed in units per logic frame. If it is negative, the movement is reversed: a push becomes a pull.</summary>
    public Fix speed;
    public ExpressionNode? nodeSpeed;
    public int t0;
    public ExpressionNode? nodeT0;
    public int t1;
    public ExpressionNode? nodeT1;
    public int t2;
    public ExpressionNode? nodeT2;

    /// <summary>Reads the phases from the table row of an effect or a bullet.</summary>
    public static SpeedPhases Read(ConfigRow row) => new()
    {
        speed = row.Hundredths("speed"),
        nodeSpeed = row.Formula("speed"),
        t0 = row.Frames("t0"),
        nodeT0 = row.Formula("t0"),
        t1 = row.Frames("t1"),
        nodeT1 = row.Formula("t1"),
        t2 = row.Frames("t2"),
        nodeT2 = row.Formula("t2"),
    };
}
