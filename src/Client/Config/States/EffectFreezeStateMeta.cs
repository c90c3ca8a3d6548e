/*
 * Reads the settings of a freeze state, adding a FreezeType to the common ones.
 */
namespace Game;

public enum FreezeType { Frozen, Fossilised }

public sealed class EffectFreezeStateMeta : EffectStateMeta
{
    public FreezeType freezeType;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        freezeType = row.Kind<FreezeType>("freezeType");
    }
}
