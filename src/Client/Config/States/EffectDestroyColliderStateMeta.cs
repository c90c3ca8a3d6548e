/*
 * Extends the common state settings with a number and an interval, which defaults to 1.
 */
namespace Game;

public sealed class EffectDestroyColliderStateMeta : EffectStateMeta
{
    public int value;
    public int interval;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        interval = row.Frames("interval", 1);
    }
}
