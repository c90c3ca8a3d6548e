namespace Game;

/// <summary>Configuration of an effect that makes the caster jump, or throws other roles.</summary>
public sealed class CurveEffectMeta : MoveEffectMeta
{
    public Fix distance;
    public ExpressionNode? nodeDistance;
    public Fix top;
    public int duration;
    public ExpressionNode? nodeDuration;
    /// <summary>True if the flight ends where the player aims, false if it covers a fixed distance.</summary>
    public bool isFree;
    public bool horizon;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        distance = row.Hundredths("distance", Fix.None);
        nodeDistance = row.Formula("distance");
        top = row.Hundredths("top");
        duration = row.Frames("duration");
        nodeDuration = row.Formula("duration");
        isFree = row.Bool("isFree", false);
        horizon = row.Bool("horizon", false);
        moveEffectType = MoveEffectType.Curve;
    }
}
