using QVEngine.LuaType;

namespace Game;

// Events that make a running skill jump to another action. Their context is the skill's own.
public static partial class EventHandler
{
    private static void AddSkillJumps()
    {
        for (SkillJumpType i = 0; i < SkillJumpType.Count; i++)
        {
            SkillJumpType jump = i;
            Set(EventMessageType.Skill_AJP_ActionComplete + (int)jump, data => Jump(jump, data));
        }
    }

    private static void Jump(SkillJumpType jump, ObjectDictionary? data)
    {
        EventMessageType type = EventMessageType.Skill_AJP_ActionComplete + (int)jump;
        if (data.Get<ActionSequence>(EventKey.ContextSequence) is not { } sequence)
        {
            GameUtil.LogError($"EventHandler.{type}Handler: Can not find ActionSequence !", GameUtil.CHANNEL_SKILL, true);
            return;
        }

        Role role = sequence.triggerRole;
        EventLog.Write(type, role.id, role.name, $", Skill Type: {sequence.skillType}, Action Seq name: {sequence.name}");
        if (!sequence.IsRunning()) return;
        // These events are raised for every dash and jump of the role, even if the current action didn't cause it.
        if (jump is SkillJumpType.ShiftComplete or SkillJumpType.CurveComplete && !sequence.IsReceiveJump(jump)) return;
        sequence.NextAction((int)type, data!, completeProjectile: jump == SkillJumpType.Interrupted);
    }
}
