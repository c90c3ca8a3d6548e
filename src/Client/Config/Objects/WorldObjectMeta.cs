namespace Game;

/// <summary>Properties that all types of objects on the map have in common.</summary>
public abstract class WorldObjectMeta : BaseData, IConfigRecord
{
    public string? name_res;
    public string? desc;
    /// <summary>Speed in units per logic frame.</summary>
    public Fix speed;
    public Fix radius;
    /// <summary>Scale of the 3D model. Has no effect on the simulation.</summary>
    public float scale = 1;
    public Fix height;

    public virtual void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        name_res = row.Text("name_res");
        desc = row.Text("desc");
        radius = row.Hundredths("radius");
        speed = row.Hundredths("speed", isRoleSpeed: true);
        scale = row.FloatHundredths("scale", 100);
        height = row.Hundredths("height");
    }
}
