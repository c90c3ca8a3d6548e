namespace Game;

/// <summary>Pushes the target along the ground: it gathers speed for t0 logic frames, keeps it for t1 and loses it for t2.</summary>
public sealed class ShiftEffectMeta : MoveEffectMeta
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
    public StopConditionType stopCondType;
    public Fix collide_radius;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        speed = row.Hundredths("speed");
        nodeSpeed = row.Formula("speed");
        t0 = row.Int("t0");
        nodeT0 = row.Formula("t0");
        t1 = row.Int("t1");
        nodeT1 = row.Formula("t1");
        t2 = row.Int("t2");
        nodeT2 = row.Formula("t2");
        stopCondType = row.Kind<StopConditionType>("stopCondition");
        collide_radius = row.Hundredths("collide_radius");
        moveEffectType = MoveEffectType.Shift;
    }
}
