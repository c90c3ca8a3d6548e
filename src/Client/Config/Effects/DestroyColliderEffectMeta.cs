namespace Game;

/// <summary>Damages destructible obstacles and flattens grass.</summary>
public sealed class DestroyColliderEffectMeta : EffectMeta
{
    /// <summary>Strength. Only damages obstacles whose firmness isn't higher.</summary>
    public int value;
    public int squashDuration;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        squashDuration = row.Int("squashDuration");
    }
}
