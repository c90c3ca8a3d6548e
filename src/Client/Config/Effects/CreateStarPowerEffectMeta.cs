/*
 * Configures star power creation with an amount, a radius and a duration.
 */
namespace Game;

public sealed class CreateStarPowerEffectMeta : EffectMeta
{
    public int value;
    public ExpressionNode? nodeValue;
    public Fix radius;
    public int duration;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        nodeValue = row.Formula("value");
        // A row without a radius gets Fix.One, not zero.
        radius = row.Hundredths("radius", Fix.One);
        duration = row.Int("duration");
    }
}
