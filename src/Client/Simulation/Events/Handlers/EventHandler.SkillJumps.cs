using QVEngine.LuaType;

namespace Game;

// Handles events that make a running skill continue with another action. Each event's context contains the action sequence of that skill.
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
        // The end of any dash or jump raises one of these two events. Ignore it if the skill's current action doesn't wait for it.
        if (jump is SkillJumpType.ShiftComplete or SkillJumpType.CurveComplete && !sequence.IsReceiveJump(jump)) return;
        sequence.NextAction((int)type, data!, completeProjectile: jump == SkillJumpType.Interrupted);
    }
}
