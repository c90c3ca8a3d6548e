/*
 * Finds the passive skill by the id that TriggerManager puts into the context, then checks
 * cooldown and cost before starting it.
 */
using QVEngine.LuaType;

namespace Game;

/// <summary>Starts a role's passive skill in response to an event that concerns this role.</summary>
public sealed class TriggerSkillPassive(SkillPassiveMeta row, int eventID) : TriggerSkillBase(row, eventID)
{
    protected override RoleSkillBase? getSkill(Role role, ObjectDictionary cxt)
    {
        if (cxt.TryGetInt(EventKey.PassiveID, out int id)) return role.GetSkillPassive(id);
        SkillLog.Error("TriggerSkillPassive.getSkill: Can not find passive skill id from trigger context !");
        return null;
    }

    public override bool CanUseBySelf() => Check(skill!.IsSkillNotInCD(), SkillRefusal.Cooldown) && CanPay();

    public override bool Execute()
    {
        // Precedes the payment, which raises an event: if that event triggers this skill again, a
        // cooldown is already set.
        skill!.SetSkillCD(meta.cd);
        Pay();
        return base.Execute();
    }
}
