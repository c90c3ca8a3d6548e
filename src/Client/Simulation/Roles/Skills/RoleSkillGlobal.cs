/*
 * Looks up the skill's metadata in the global skill table, leaves initialization to the base class
 * and logs when that fails.
 */
namespace Game;

/// <summary>Unused, because global skills aren't implemented.</summary>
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
