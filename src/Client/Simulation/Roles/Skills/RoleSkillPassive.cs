namespace Game;

/// <summary>A skill that is triggered by events instead of a button.</summary>
public class RoleSkillPassive(Role role) : RoleSkillBase(role, -1)
{
    protected override SkillBaseMeta? getMetaFromID(int id) => GameMain.s_gameConfig.skillPassiveMetas.Get(id);

    /// <summary>
    /// Enables the events that trigger the skill. If the skill has the tag for climbing or swimming, also gives the role this ability.
    /// </summary>
    protected override void initStatus(SkillBaseMeta meta)
    {
        base.initStatus(meta);
        if (SkillUtil.IsEnableTag(meta, TagType.Climb) && !role.model.EnableClimb) role.model.EnableClimb = true;
        if (SkillUtil.IsEnableTag(meta, TagType.Swim) && !role.model.EnableSwim) role.model.EnableSwim = true;
    }

    public override bool Init(int id)
    {
        if (base.Init(id)) return true;
        LogFailure("RoleSkillPassive", "Init failed !");
        return false;
    }
}
