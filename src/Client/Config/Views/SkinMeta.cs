using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A skin of a role. Its assets are named {role_char}_{role_suit}, or {role_char}_{part}_{role_suit} for parts such as a hat.
/// </summary>
public sealed class SkinMeta : BaseData, IConfigRecord
{
    public int role_id;
    public string? role_char;
    public string? role_suit;
    public string desc = "";
    public bool has_common_eye;
    public string? common_eye_mat_name;
    public bool has_common_eyelight;
    public Color eye_ball_color;
    public Color eye_white_color;
    public RoleMeta? role_meta;

    public string name_role = "";
    public string path_role_prefab = "";
    /// <summary>
    /// Paths of the role's materials, indexed by <see cref="RoleMaterialType"/>. All lists of material paths in this class have this order.
    /// </summary>
    public string[] path_role_mats = new string[(int)RoleMaterialType.Count];

    public List<string> name_components = [];
    public Dictionary<string, List<string>> path_components_mats = [];

    public List<string> name_summons = [];
    public Dictionary<string, string> path_summons_prefabs = [];
    public Dictionary<string, List<string>> path_summons_mats = [];

    public void Read(ConfigRow row)
    {
        id = row.Int("id");
        name = row.Text("name", "");
        role_id = row.Int("role_id", -1);
        role_char = row.Text("role_char");
        role_suit = row.Text("role_suit");
        desc = row.Text("desc", "");
        has_common_eye = row.Int("has_common_eye") == 1;
        common_eye_mat_name = row.Text("common_eye_mat_name");
        has_common_eyelight = row.Int("has_common_eyelight") == 1;
        eye_ball_color = row.Colour("eye_ball_color", Color.Black);
        eye_white_color = row.Colour("eye_white_color", Color.Black);

        role_meta = row.Config.roleMetas.Get(role_id);
        if (role_meta == null)
        {
            row.Complain($"ConfigManager.loadSkinMetas: Can not find role meta from skin role id: {role_id} !", GameUtil.CHANNEL_COMMON, $"role_id: no role has the id {role_id}");
            return;
        }
        FindAssets(row, role_meta);
    }

    private void FindAssets(ConfigRow row, RoleMeta role)
    {
        name_role = GamePath.GetRoleResName(this);
        path_role_prefab = GamePath.GetRolePrefabPath(name_role);
        GamePath.GetRoleMaterialPaths(role_char, name_role, path_role_mats);

        foreach (string component in role.components)
        {
            string part = GamePath.GetRoleResName(this, component);
            AddComponent(row, part, RoleMaterials(part));
        }
        if (has_common_eye && !string.IsNullOrEmpty(common_eye_mat_name))
        {
            var materials = new List<string>();
            GamePath.GetRoleEyeCommonMaterialPaths(common_eye_mat_name, materials);
            AddComponent(row, common_eye_mat_name, materials);
        }
        if (has_common_eyelight)
        {
            var materials = new List<string>();
            GamePath.GetRoleEyelightCommonMaterialPaths(materials);
            AddComponent(row, GamePath.s_strRoleEyelightCommonName, materials);
        }

        foreach (string summon in role.summons)
        {
            string creature = GamePath.GetRoleResName(this, summon);
            name_summons.Add(creature);
            if (!path_summons_prefabs.TryAdd(creature, GamePath.GetRolePrefabPath(creature))) row.Stop("role_id", $"two summons of the role are named {creature}");
            path_summons_mats[creature] = RoleMaterials(creature);
        }
    }

    /// <summary>Returns the skin of a creature that is summoned by a role with this skin.</summary>
    public SkinMeta OfSummon(SummonMeta creature)
    {
        // Without a name_res, the creature looks like the role.
        if (string.IsNullOrEmpty(creature.name_res)) return this;
        // The creatures in RoleMeta.summons have their own model for each skin of the role. All others look the same for every skin.
        string part = GamePath.GetRoleResName(this, creature.name_res);
        bool isPart = path_summons_prefabs.ContainsKey(part);
        SkinMeta look = new() { id = id, name = creature.name, role_id = role_id, role_char = isPart ? role_char : creature.name_res };
        look.name_role = isPart ? part : creature.name_res;
        look.path_role_prefab = GamePath.GetRolePrefabPath(look.name_role);
        GamePath.GetRoleMaterialPaths(look.role_char, look.name_role, look.path_role_mats);
        return look;
    }

    private void AddComponent(ConfigRow row, string component, List<string> materials)
    {
        name_components.Add(component);
        if (!path_components_mats.TryAdd(component, materials)) row.Stop("role_id", $"two components of the role are named {component}");
    }

    private List<string> RoleMaterials(string part)
    {
        var materials = new List<string>();
        GamePath.GetRoleMaterialPaths(role_char, part, materials);
        return materials;
    }
}

public sealed class SkinMetaManager : BaseDataManager<SkinMeta>
{
    /// <summary>Returns the ID of the first skin of a role, or 0 if it has none.</summary>
    public int FindSkinIDByRoleID(int id)
    {
        foreach (SkinMeta skin in list)
        {
            if (skin.role_id == id) return skin.id;
        }
        return 0;
    }
}
