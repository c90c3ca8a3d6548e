namespace Game;

/// <summary>Whether all roles share the look of a bullet or each skin has its own.</summary>
public enum BulletResType { Common, Role }

public sealed class BulletViewMeta : BaseData, IConfigRecord
{
    public string name_res = "";
    public string desc = "";
    public BulletResType type;

    public void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        name_res = row.Text("name_res", "");
        desc = row.Text("desc", "");
        type = row.Kind<BulletResType>("type");
    }
}
