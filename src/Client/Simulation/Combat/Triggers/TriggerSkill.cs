using QVEngine.LuaType;

namespace Game;

/// <summary>Starts an active skill when a player or a bot uses it.</summary>
public sealed class TriggerSkill(SkillMeta row, int eventID) : TriggerSkillBase(row, eventID)
{
    protected override RoleSkillBase? getSkill(Role role, ObjectDictionary cxt)
    {
        if (cxt.TryGetInt(EventKey.SkillID, out int id)) return role.GetSkill(id);
        SkillLog.Error("TriggerSkill.getSkill: Can not find skill id from trigger context !");
        return null;
    }

    public override void SendSkillUsed() => ((RoleSkill)skill!).SendSkillUsed();

    public override bool CanUseBySelf() =>
        IsFree() && Tip(skill!.IsSkillNotInCD(), GameConst.skill_msg_disable_cd) && HasFinishedActions() && CanPay();

    /// <summary>Returns whether the role's state allows it to use skills.</summary>
    private bool IsFree()
    {
        RoleModel user = role!.model;
        return user.Alive && !user.IsMoving()
            && Tip(user.terrainInfo.type != AreaTerrainType.Hole, GameConst.skill_msg_disable_hole)
            && Tip(user.EnableSkill, GameConst.skill_msg_disable_self);
    }

    /// <summary>
    /// Returns true if the role can use the skill now, or after waiting for the cooldown, for energy or for the end of another skill.
    /// </summary>
    public bool NeedsOnlyTime() => IsFree() && CanUseByConditions();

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
