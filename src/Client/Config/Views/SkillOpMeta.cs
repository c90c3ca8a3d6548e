/*
 * Reads two kinds of table rows for aiming indicators: one with the shape flags, models and
 * materials, the other with the textures. Each Read fills its record from one row without checking
 * the values, so users of the nullable texts must expect null.
 */
namespace Game;

/// <summary>Shape and models of an aiming indicator on the ground.</summary>
public sealed class SkillOpMeta : BaseData, IConfigRecord
{
    public bool move_z;
    public bool circle_type;
    public bool curve_type;
    public int ms_fast_mode;
    public int ms_show_delay;
    public string? prefab_model1, prefab_model2, prefab_model3, prefab_model4;
    public string? prefab_material1, prefab_material2, prefab_material3, prefab_material4;

    public void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        // The table stores the flags as numbers. Only 1 means true, so 0, 2 or any other number
        // gives false.
        move_z = row.Int("move_z") == 1;
        circle_type = row.Int("circle_type") == 1;
        curve_type = row.Int("curve_type") == 1;
        ms_fast_mode = row.Int("ms_fast_mode");
        ms_show_delay = row.Int("ms_show_delay");
        prefab_model1 = row.Text("prefab_model1");
        prefab_model2 = row.Text("prefab_model2");
        prefab_model3 = row.Text("prefab_model3");
        prefab_model4 = row.Text("prefab_model4");
        prefab_material1 = row.Text("prefab_material1");
        prefab_material2 = row.Text("prefab_material2");
        prefab_material3 = row.Text("prefab_material3");
        prefab_material4 = row.Text("prefab_material4");
    }
}

/// <summary>Textures of an aiming indicator.</summary>
public sealed class SkillOpTexMeta : BaseData, IConfigRecord
{
    public string? tex_enable;
    public string? tex_disable;
    public string? tex_mask;

    public void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        // The table keys of the textures end in _path, unlike the field names.
        tex_enable = row.Text("tex_enable_path");
        tex_disable = row.Text("tex_disable_path");
        tex_mask = row.Text("tex_mask_path");
    }
}
