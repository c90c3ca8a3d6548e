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

    // A button press can wait for the end of another skill, but not for energy. So check the other skill last, or the log would name it as the
    // reason for rejecting a press that was short of energy.
    public override bool CanUseBySelf() =>
        IsFree() && Check(skill!.IsSkillNotInCD(), SkillRefusal.Cooldown, GameConst.skill_msg_disable_cd) && CanPay()
        && Check(FindRunningSkill(role!) == null, SkillRefusal.OtherSkill);

    /// <summary>Returns whether the role's state allows it to use skills.</summary>
    private bool IsFree()
    {
        RoleModel user = role!.model;
        return Check(user.Alive, SkillRefusal.Death) && Check(!user.IsMoving(), SkillRefusal.Movement)
            && Check(user.terrainInfo.type != AreaTerrainType.Hole, SkillRefusal.Hole, GameConst.skill_msg_disable_hole)
            && Check(user.EnableSkill, SkillRefusal.State, GameConst.skill_msg_disable_self);
    }

    /// <summary>
    /// Returns true if the role can use the skill now, or after waiting for the cooldown, for energy or for the end of another skill.
    /// </summary>
    public bool NeedsOnlyTime() => IsFree() && CanUseByConditions();

    internal static RoleSkill? FindRunningSkill(Role role)
    {
        foreach (RoleSkill? skill in role.skills)
        {
            if (skill?.actionSeq?.IsComplete() == false) return skill;
        }
        return null;
    }

    public override bool CanUseByConditions() => Tip(base.CanUseByConditions(), GameConst.skill_msg_disable_condition);

    public override bool Execute()
    {
        GameLogic.s_actionQuene.CompleteImmediate(role!.id);
        skill!.SetSkillCD(meta.cd);
        adjustDirection();
        Pay();
        // Paying raises an event, and one of its listeners may have killed the role.
        return role.model.Alive && base.Execute();
    }
}
