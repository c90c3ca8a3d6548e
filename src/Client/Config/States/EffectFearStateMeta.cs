/*
 * Extends the common state settings with two flags, both false unless the row sets them.
 */
namespace Game;

public sealed class EffectFearStateMeta : EffectStateMeta
{
    public bool canRotate;
    public bool canStop;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        canRotate = row.Bool("canRotate", false);
        canStop = row.Bool("canStop", false);
    }
}
