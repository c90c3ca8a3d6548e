/*
 * Reads a hole's common object properties, then its model's path.
 */
namespace Game;

public sealed class HoleMeta : WorldObjectMeta
{
    public string? prefab_model;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        prefab_model = row.Text("prefab_model");
    }
}
