namespace Game;

/// <summary>Damages destructible obstacles and flattens grass.</summary>
public sealed class DestroyColliderEffectMeta : EffectMeta
{
    /// <summary>The strength of the attack. Obstacles with a higher firmness aren't damaged.</summary>
    public int value;
    public int squashDuration;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        squashDuration = row.Frames("squashDuration");
    }
}
