/*
 * Configures an energy change, reading the "value" column both as an integer and as a formula.
 */
namespace Game;

public sealed class EnergyEffectMeta : EffectMeta
{
    public int value;
    public ExpressionNode? nodeValue;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        nodeValue = row.Formula("value");
    }
}
