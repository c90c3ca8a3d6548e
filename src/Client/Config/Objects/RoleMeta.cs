using System.Collections.Generic;

namespace Game;

public class RoleMeta : WorldObjectMeta
{
    /// <summary>Asset names of additional parts of the model, such as a hat.</summary>
    public List<string> components = [];
    /// <summary>Asset names of the creatures that the role can summon.</summary>
    public List<string> summons = [];

    public int hp_max;
    public int energy_max;
    public int charge_max;

    // Regeneration: the amount restored at the end of each cycle, and the length of a cycle in logic frames.
    public int hp_recovery;
    public int energy_recovery;
    public int charge_recovery;
    public int hp_recovery_cycle;
    public int energy_recovery_cycle;
    public int charge_recovery_cycle;

    public Fix collect_radius;
    public Fix vision;
    public Fix grass_vision;
    public bool grass_invisible;
    public bool ui_visible;
    public bool foot_gfx_visible;

    /// <summary>IDs of the role's skills, in the order of their buttons.</summary>
    public List<int> skill = [];
    public List<int> passive_skill = [];

    public int camera_y_scale;
    public int camera_fov;
    public int star_power_max;
    /// <summary>The amount of star power that the role can't lose when it is hit or killed.</summary>
    public int star_power_protect;
    public int star_power_initial;
    public Fix star_top_height;
    public int role_info_name_height;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        components = row.Texts("components");
        summons = row.Texts("summons");
        hp_max = row.Int("hp_max");
        energy_max = row.Int("energy_max");
        charge_max = row.Int("charge_max");
        hp_recovery = row.Int("hp_recovery");
        energy_recovery = row.Int("energy_recovery");
        charge_recovery = row.Int("charge_recovery");
        hp_recovery_cycle = row.Frames("hp_recovery_cycle", 15);
        energy_recovery_cycle = row.Frames("energy_recovery_cycle", 15);
        charge_recovery_cycle = row.Frames("charge_recovery_cycle", 15);
        collect_radius = row.Hundredths("collect_radius");
        vision = row.Hundredths("vision");
        grass_vision = row.Hundredths("grass_vision");
        grass_invisible = row.Int("grass_invisible", 1) != 0;
        ui_visible = row.Int("ui_visible", 1) != 0;
        foot_gfx_visible = row.Int("foot_gfx_visible", 1) != 0;
        skill = row.Ints("skill");
        passive_skill = row.Ints("passive_skill");
        camera_y_scale = row.Int("camera_y_scale");
        camera_fov = row.Int("camera_fov");
        star_power_max = row.Int("star_power_max");
        star_power_protect = row.Int("star_power_protect");
        star_power_initial = row.Int("star_power_initial");
        star_top_height = row.Hundredths("star_top_height");
        role_info_name_height = row.Int("role_info_name_height", 150);
    }

    public override int GetHash() =>
        hp_max ^ energy_max ^ charge_max
        ^ hp_recovery ^ energy_recovery ^ charge_recovery
        ^ hp_recovery_cycle ^ energy_recovery_cycle ^ charge_recovery_cycle
        ^ camera_y_scale ^ camera_fov;
}

/// <summary>A creature that a role can summon.</summary>
public sealed class SummonMeta : RoleMeta;

/// <summary>A role that only bots can play. The game's own tables don't define any.</summary>
public sealed class AIMeta : RoleMeta;

/// <summary>Roles by ID. This is a separate class, because scripts refer to it by name.</summary>
public sealed class RoleMetaManager : BaseDataManager<RoleMeta>;
