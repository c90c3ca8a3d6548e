namespace Game;

public enum ConditionType { PropertyCondition, TerrainCondition, TagCondition, StateTypeCondition, IdCondition, PlayCondition, Count }

/// <summary>A condition for starting or continuing a skill. The meaning of v1 and v2 depends on the condition type.</summary>
public sealed class ConditionMeta : BaseData, IConfigRecord
{
    private string[]? _splitV2;

    public string meta = "";
    public ConditionType type;
    public string v1 = "";
    public string v2 = "";
    public string op = "";
    /// <summary>Message that is logged if the condition isn't met.</summary>
    public string failTip = "";

    public void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        meta = row.Text("meta", "");
        type = row.NamedKind<ConditionType>("meta", "ConfigManager._parseConditionType: Can not parse condition type by: ");
        v1 = row.Text("v1", "");
        v2 = row.Text("v2", "");
        op = row.Text("op", "");
        failTip = row.Text("failTip", "");
    }

    /// <summary>Returns <see cref="v2"/> split at its commas.</summary>
    public string[] GetSplitV2() => _splitV2 ??= v2.Split(',');
}
