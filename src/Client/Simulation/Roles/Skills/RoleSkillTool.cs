/*
 * Finds a tool skill's metadata and trigger by id and loads its icons. LoadResByMeta registers the
 * icon paths with GameMain.AddRes, and Init fetches the same paths from the asset manager, so both
 * must change together. The default icon is shared by all instances, while texIcon belongs to one.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>A skill that a role can use after picking up a tool.</summary>
public class RoleSkillTool(Role role, SkillOpType opType) : RoleSkill(role, opType)
{
    private static Texture? s_texToolDefault;

    public Texture? texIcon;

    protected override SkillBaseMeta? getMetaFromID(int id) => GameMain.s_gameConfig.skillToolMetas.Get(id);

    protected override Trigger? getTrigger(int skillID) => GameMain.s_triggerManager.GetTriggerTool(skillID);

    /// <summary>Initializes the skill and, if the role has a view, loads the skill's icons. Returns false if either fails.</summary>
    public override bool Init(int id)
    {
        if (!base.Init(id))
        {
            LogFailure("RoleSkillTool", "Init failed !");
            return false;
        }
        if (role.view == null) return true;
        // Instances share this texture, so it is loaded only when no earlier Init has left an
        // existing one.
        if (!s_texToolDefault.Exists()) s_texToolDefault = Load(GamePath.GetToolDefaultIconPath());
        if (s_texToolDefault == null)
        {
            LogFailure("RoleSkillTool", "Init failed, can not get tool default icon texture !");
            return false;
        }
        // A skill without its own icon still succeeds, and texIcon stays null on a new instance.
        if (!meta!.hasIcon) return true;
        texIcon = Load(GamePath.GetToolIconPath(id));
        if (texIcon != null) return true;
        LogFailure("RoleSkillTool", $"Init failed, can not get tool icon texture from id: {id}");
        return false;
    }

    /// <summary>
    /// The cast gives null for an asset of another type, which Init reports as a failure.
    /// </summary>
    private static Texture? Load(string path) => GameMain.s_assetsManager.GetAsset(path) as Texture;

    public static void LoadResByMeta(Dictionary<string, int> mapNames, SkillToolMeta meta, SkinMeta skin, bool bPlayer, bool bSummon)
    {
        GameMain.AddRes(mapNames, GamePath.GetToolDefaultIconPath());
        if (meta.hasIcon) GameMain.AddRes(mapNames, GamePath.GetToolIconPath(meta.id));
        LoadResByMeta(mapNames, meta, skin, bSummon);
        if (bPlayer && meta.op is { meta: not null }) RoleOp.LoadRes(mapNames, meta);
    }
}
