/*
 * Configures star power collection with one flag, true if the row omits it.
 */
namespace Game;

public sealed class CollectStarPowerEffectMeta : EffectMeta
{
    public bool same_level;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        same_level = row.Bool("same_level", true);
    }
}
