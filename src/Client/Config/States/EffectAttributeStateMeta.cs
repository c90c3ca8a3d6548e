namespace Game;

public sealed class EffectAttributeStateMeta : StackingStateMeta
{
    /// <summary>The name of a property of the role, such as AttrSpeedBonus.</summary>
    public string attr = "";
    public int value;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        attr = row.Text("attr", "");
        value = row.Int("value");
    }
}
