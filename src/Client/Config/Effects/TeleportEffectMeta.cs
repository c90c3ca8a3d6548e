namespace Game;

public sealed class TeleportEffectMeta : EffectMeta
{
    public Fix distance;
    public ExpressionNode? nodeDistance;
    public int duration;
    public ExpressionNode? nodeDuration;
    public bool isFree;
    /// <summary>Can't be set in the config tables, so it always has the default value.</summary>
    public DirectionType directionType;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        distance = row.Hundredths("distance", Fix.None);
        nodeDistance = row.Formula("distance");
        duration = row.Frames("duration");
        nodeDuration = row.Formula("duration");
        isFree = row.Bool("isFree", false);
    }
}
