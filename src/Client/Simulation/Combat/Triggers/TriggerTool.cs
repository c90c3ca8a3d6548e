using QVEngine.LuaType;

namespace Game;

/// <summary>Starts the skill of a tool. Never used, because there is no button for these skills.</summary>
public sealed class TriggerTool(SkillToolMeta row, int eventID) : TriggerSkillBase(row, eventID)
{
    protected override RoleSkillBase? getSkill(Role role, ObjectDictionary cxt) => role.GetSkillTool();

    public override void SendSkillUsed() => ((RoleSkillTool)skill!).SendSkillUsed();

    public override bool CanUseByConditions() => Tip(base.CanUseByConditions(), GameConst.skill_msg_disable_condition);

    public override bool Execute()
    {
        GameLogic.s_actionQuene.CompleteImmediate(role!.id);
        skill!.SetSkillCD(meta.cd);
        adjustDirection();
        return base.Execute();
    }
}
