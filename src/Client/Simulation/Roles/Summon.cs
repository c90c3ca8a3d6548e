using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>A creature that a role calls, for a while. Until then it waits outside the battle.</summary>
public sealed class Summon : Role
{
    /// <summary>Whose it is.</summary>
    public Role? triggerRole;

    /// <summary>The name of its looks.</summary>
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
        // The ring at its feet shows its side.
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

    /// <summary>Names the files that a creature of that kind needs.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, RoleItemConfig item)
    {
        if (item is not { metaSkin: { } skin, metaRole: { } meta }) return;
        GameMain.AddRes(mapNames, skin.path_role_prefab);
        foreach (string material in skin.path_role_mats) GameMain.AddRes(mapNames, material);
        GfxScriptObjectManager.LoadRes_RoleGSO(mapNames, skin.name_role);
        LoadSkillRes(mapNames, meta, skin, false, true);
    }
}
