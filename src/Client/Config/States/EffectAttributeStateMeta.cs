namespace Game;

public sealed class EffectAttributeStateMeta : StackingStateMeta
{
    /// <summary>Name of the role attribute to change, such as AttrSpeedBonus.</summary>
    public string attr = "";
    public int value;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        attr = row.Text("attr", "");
        value = row.Int("value");
    }
}
