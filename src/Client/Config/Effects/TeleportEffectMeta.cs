namespace Game;

public sealed class TeleportEffectMeta : EffectMeta
{
    public Fix distance;
    public ExpressionNode? nodeDistance;
    public int duration;
    public ExpressionNode? nodeDuration;
    public bool isFree;
    /// <summary>Not used by any of the game's tables.</summary>
    public DirectionType directionType;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        distance = row.Hundredths("distance", Fix.None);
        nodeDistance = row.Formula("distance");
        duration = row.Int("duration");
        nodeDuration = row.Formula("duration");
        isFree = row.Bool("isFree", false);
    }
}
