namespace Game;

/// <summary>The value that a percentage refers to: the maximum, the current value, or the missing amount.</summary>
public enum PercentType { Max, Cur, Lose }

/// <summary>Changes a value of the target, such as its HP, by a fixed amount, a percentage, or both.</summary>
public abstract class AmountEffectMeta : EffectMeta
{
    /// <summary>The fixed amount that is added, for example to the target's HP. Negative amounts are subtracted.</summary>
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
