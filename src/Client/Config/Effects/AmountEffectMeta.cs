namespace Game;

/// <summary>Of which amount a percentage is taken.</summary>
public enum PercentType { Max, Cur, Lose }

/// <summary>Gives or takes an amount, a percentage, or both.</summary>
public abstract class AmountEffectMeta : EffectMeta
{
    /// <summary>Negative to take.</summary>
    public int value;
    public ExpressionNode? nodeValue;
    public int percent;
    public PercentType percentType;
    public bool max;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        nodeValue = row.Formula("value");
        percent = row.Int("percent");
        percentType = row.Kind<PercentType>("percentType");
        max = row.Bool("max", true);
    }
}
