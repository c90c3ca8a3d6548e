namespace Game;

/// <summary>Whether a bullet has the same model for all roles (Common) or a separate one for each skin of a role (Role).</summary>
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
