namespace Game;

/// <summary>The style of the number that shows the loss.</summary>
public enum HpNumFrameType { None, Big, Middle, Small, Self }

public enum HpBarEffectType { None, Shine }

/// <summary>Heals, or with a negative amount hurts.</summary>
public sealed class HpEffectMeta : AmountEffectMeta
{
    public HpNumFrameType hpNumFrameType;
    public HpBarEffectType hpBarEffectType;
    public int charge;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        hpNumFrameType = row.Kind<HpNumFrameType>("hpNumFrameType");
        hpBarEffectType = row.Kind<HpBarEffectType>("hpBarEffectType");
        charge = row.Int("charge");
    }
}
