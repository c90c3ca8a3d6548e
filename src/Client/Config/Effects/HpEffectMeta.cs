namespace Game;

/// <summary>Of which amount a percentage is taken.</summary>
public enum PercentType { Max, Cur, Lose }

/// <summary>The style of the number that shows the loss.</summary>
public enum HpNumFrameType { None, Big, Middle, Small, Self }

public enum HpBarEffectType { None, Shine }

public sealed class HpEffectMeta : EffectMeta
{
    /// <summary>Negative to hurt.</summary>
    public int value;
    public ExpressionNode? nodeValue;
    public int percent;
    public PercentType percentType;
    public bool max;
    public HpNumFrameType hpNumFrameType;
    public HpBarEffectType hpBarEffectType;
    public int charge;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        nodeValue = row.Formula("value");
        percent = row.Int("percent");
        percentType = row.Kind<PercentType>("percentType");
        max = row.Bool("max", true);
        hpNumFrameType = row.Kind<HpNumFrameType>("hpNumFrameType");
        hpBarEffectType = row.Kind<HpBarEffectType>("hpBarEffectType");
        charge = row.Int("charge");
    }
}
