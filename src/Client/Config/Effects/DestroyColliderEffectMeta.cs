namespace Game;

/// <summary>Breaks colliders and flattens grass.</summary>
public sealed class DestroyColliderEffectMeta : EffectMeta
{
    /// <summary>Breaks what is this firm or less.</summary>
    public int value;
    public int squashDuration;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        squashDuration = row.Int("squashDuration");
    }
}
