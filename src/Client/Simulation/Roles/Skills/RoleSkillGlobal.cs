namespace Game;

/// <summary>A skill that is active during the whole battle.</summary>
public class RoleSkillGlobal(Role role) : RoleSkillBase(role, -1)
{
    protected override SkillBaseMeta? getMetaFromID(int id) => GameMain.s_gameConfig.skillGlobalMetas.Get(id);

    public override bool Init(int id)
    {
        if (base.Init(id)) return true;
        LogFailure("RoleSkillGlobal", "Init failed !");
        return false;
    }
}
