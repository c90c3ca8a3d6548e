/*
 * Configures a bounce: the height is read in hundredths of a unit, both times in logic frames.
 */
namespace Game;

public sealed class BounceEffectMeta : EffectMeta
{
    public int duration;
    public Fix height;
    public int heightTime;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        duration = row.Frames("duration");
        height = row.Hundredths("height");
        heightTime = row.Frames("heightTime");
    }
}
