namespace Game;

public enum ConditionType { PropertyCondition, TerrainCondition, TagCondition, StateTypeCondition, IdCondition, PlayCondition, Count }

/// <summary>What must hold for a skill to start or to go on. Its kind decides what the texts mean.</summary>
public sealed class ConditionMeta : BaseData, IConfigRecord
{
    private string[]? _splitV2;

    public string meta = "";
    public ConditionType type;
    public string v1 = "";
    public string v2 = "";
    public string op = "";
    /// <summary>What the player is told when it doesn't hold.</summary>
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

    /// <summary>The parts of <see cref="v2"/> between its commas.</summary>
    public string[] GetSplitV2() => _splitV2 ??= v2.Split(',');
}
