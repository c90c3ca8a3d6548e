namespace Game;

/// <summary>Style of the damage number.</summary>
public enum HpNumFrameType { None, Big, Middle, Small, Self }

public enum HpBarEffectType { None, Shine }

/// <summary>Heals the target. A negative amount deals damage.</summary>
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
