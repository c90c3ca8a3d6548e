namespace Game;

/// <summary>The value that a percentage refers to: the maximum, the current value, or the missing amount.</summary>
public enum PercentType { Max, Cur, Lose }

/// <summary>
/// Base class for effects that change a value, such as the target's HP, by a fixed amount or a percentage. If <see cref="max"/> is true,
/// the one with the larger absolute value applies, otherwise the smaller one. A fixed amount that isn't given counts as 0, so a percentage
/// alone only works if <see cref="max"/> is true.
/// </summary>
public abstract class AmountEffectMeta : EffectMeta
{
    /// <summary>The fixed amount to add, for example to the target's HP. Negative for damage.</summary>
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
