namespace Game;

public sealed class ChargeEffectMeta : EffectMeta
{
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
