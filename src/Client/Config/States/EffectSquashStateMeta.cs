/*
 * Adds a squash duration, read in logic frames like the state's duration.
 */
namespace Game;

public sealed class EffectSquashStateMeta : EffectStateMeta
{
    public int squashDuration;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        squashDuration = row.Frames("squashDuration");
    }
}
