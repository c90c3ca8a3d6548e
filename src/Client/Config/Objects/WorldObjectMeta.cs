namespace Game;

/// <summary>What everything that stands in the world has.</summary>
public abstract class WorldObjectMeta : BaseData, IConfigRecord
{
    public string? name_res;
    public string? desc;
    /// <summary>For each logic frame.</summary>
    public Fix speed;
    public Fix radius;
    /// <summary>Only of the picture.</summary>
    public float scale = 1;
    public Fix height;

    public virtual void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        name_res = row.Text("name_res");
        desc = row.Text("desc");
        radius = row.Hundredths("radius");
        speed = row.Hundredths("speed");
        scale = row.FloatHundredths("scale", 100);
        height = row.Hundredths("height");
    }
}
