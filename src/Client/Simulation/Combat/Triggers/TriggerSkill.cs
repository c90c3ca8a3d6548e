using QVEngine.LuaType;

namespace Game;

/// <summary>Starts a skill when its button is pressed.</summary>
public sealed class TriggerSkill(SkillMeta row, int eventID) : TriggerSkillBase(row, eventID)
{
    protected override RoleSkillBase? getSkill(Role role, ObjectDictionary cxt)
    {
        if (cxt.TryGetInt(EventKey.SkillID, out int id)) return role.GetSkill(id);
        SkillLog.Error("TriggerSkill.getSkill: Can not find skill id from trigger context !");
        return null;
    }

    public override void SendSkillUsed() => ((RoleSkill)skill!).SendSkillUsed();

    public override bool CanUseBySelf()
    {
        RoleModel user = role!.model;
        return user.Alive
            && !user.HasState(StateType.Shift) && !user.HasState(StateType.Curve)
            && Tip(user.terrainInfo.type != AreaTerrainType.Hole, GameConst.skill_msg_disable_hole)
            && Tip(user.EnableSkill, GameConst.skill_msg_disable_self)
            && Tip(skill!.IsSkillNotInCD(), GameConst.skill_msg_disable_cd)
            && HasFinishedActions()
            && CanPay();
    }

    private bool HasFinishedActions()
    {
        foreach (RoleSkill? other in role!.skills)
        {
            if (other?.actionSeq?.IsComplete() == false) return false;
        }
        return true;
    }

    public override bool CanUseByConditions() => Tip(base.CanUseByConditions(), GameConst.skill_msg_disable_condition);

    public override bool Execute()
    {
        GameLogic.s_actionQuene.CompleteImmediate(role!.id);
        skill!.SetSkillCD(meta.cd);
        adjustDirection();
        Pay();
        return base.Execute();
    }
}
