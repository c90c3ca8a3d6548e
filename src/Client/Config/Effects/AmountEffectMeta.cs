namespace Game;

/// <summary>The value that a percentage refers to: the maximum, the current value, or the missing amount.</summary>
public enum PercentType { Max, Cur, Lose }

/// <summary>
/// Base class for effects that change a value, such as the target's HP, by a fixed amount or a percentage.
/// </summary>
public abstract class AmountEffectMeta : EffectMeta
{
    /// <summary>The fixed amount to add, for example to the target's HP. Negative for damage.</summary>
    public int value;
    public ExpressionNode? nodeValue;
    public int percent;
    public PercentType percentType;
    /// <summary>
    /// If both a fixed amount and a percentage are given: true for the larger change, false for the smaller one. If there is only a
    /// percentage, this must be true.
    /// </summary>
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
