/*
 * Configures a star power change by a fixed amount, a formula or a percentage. The fields resemble
 * those of AmountEffectMeta, but the percentage can't refer to the missing amount.
 */
namespace Game;

public enum StarPowerPercentType { Max, Cur }

public enum StarPowerReduceType { Reduce, ReduceAndDrop, ReduceAndGet }

public sealed class StarPowerEffectMeta : EffectMeta
{
    public int value;
    public ExpressionNode? nodeValue;
    public int percent;
    public StarPowerPercentType percent_type;
    public bool max;
    public StarPowerReduceType reduce_type;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        nodeValue = row.Formula("value");
        percent = row.Int("percent");
        percent_type = row.Kind<StarPowerPercentType>("percent_type");
        // True if the row omits it, the same default as in AmountEffectMeta.
        max = row.Bool("max", true);
        reduce_type = row.Kind<StarPowerReduceType>("reduce_type");
    }
}
