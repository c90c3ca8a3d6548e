using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>A creature that a role can summon. Comes from an object pool, and only takes part in the battle while it is summoned.</summary>
public sealed class Summon : Role
{
    /// <summary>The role that summons the creature.</summary>
    public Role? triggerRole;

    /// <summary>The name of the creature's skin.</summary>
    public string name_summon = "";

    public new SummonModel model => (SummonModel)base.model;

    public override string NameCfg => name_summon;

    public override void Init(SceneObject? parent)
    {
        initRole(parent);
        view.Try(static view => view.Init());
        model.Init();
        initSkills(model.meta);
        view.Try(static view => view.SetActive(false));
    }

    public void BelongTo(Role role)
    {
        triggerRole = role;
        model.TeamID = role.model.TeamID;
        // Recreate the visual effects, because the ring at the creature's feet shows the colour of its team, which has just changed.
        view?.gfx.Try(static gfx =>
        {
            gfx.Destroy();
            gfx.Init();
        });
    }

    public override void initSkills(RoleMeta meta)
    {
        initSkill(meta);
        initSkillPassive(meta, false);
    }

    /// <summary>Adds the files of a summoned creature to the assets to load.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, RoleItemConfig item)
    {
        if (item is not { metaSkin: { } skin, metaRole: { } meta }) return;
        GameMain.AddRes(mapNames, skin.path_role_prefab);
        foreach (string material in skin.path_role_mats) GameMain.AddRes(mapNames, material);
        GfxScriptObjectManager.LoadRes_RoleGSO(mapNames, skin.name_role);
        LoadSkillRes(mapNames, meta, skin, false, true);
    }
}
