/*
 * Adds the canRotate flag, read after the common state settings.
 */
namespace Game;

public sealed class EffectMoveLockStateMeta : EffectStateMeta
{
    public bool canRotate;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        canRotate = row.Bool("canRotate", false);
    }
}
