using QVEngine.LuaType;

namespace Game;

// Handles the events for aiming and using skills: shows the aim of other players, tells the game mode about star skills, and logs the
// events. The skills themselves are started by TriggerManager.
public static partial class EventHandler
{
    private static void AddSkillPhases()
    {
        for (int i = 0; i < SkillSlots; i++)
        {
            int slot = i;
            Set(OfSlot(slot, EventMessageType.Skill_1_Start), data => ShowAim(slot, EventMessageType.Skill_1_Start, data));
            Set(OfSlot(slot, EventMessageType.Skill_1_Process), data => ShowAim(slot, EventMessageType.Skill_1_Process, data));
            Set(OfSlot(slot, EventMessageType.Skill_1_Cancel), data => ShowAim(slot, EventMessageType.Skill_1_Cancel, data));
            Set(OfSlot(slot, EventMessageType.Skill_1_Use), data => LogAim(OfSlot(slot, EventMessageType.Skill_1_Use), data));
        }
        Set(EventMessageType.Skill_5_Use, Skill_5_UseHandler);
    }

    /// <summary>Shows another player's aim.</summary>
    /// <param name="slot">The index of the skill slot, starting at 0.</param>
    /// <param name="first">The phase of the aim, always given as an event of the first slot: Skill_1_Start, _Process or _Cancel.</param>
    private static void ShowAim(int slot, EventMessageType first, ObjectDictionary? data)
    {
        // Update the displayed aim for other players only. The local player's aim is displayed directly from the input.
        if (RoleOf(data) is { } role && role.id != GameLogic.s_roles.playerId && role.skills[slot]?.op is { } op)
        {
            int dir = data.GetInt(EventKey.SkillDir), len = data.GetInt(EventKey.SkillDirLen), holdTime = data.GetInt(EventKey.SkillHoldTime);
            if (first == EventMessageType.Skill_1_Start) op.UpdateSkillStart(dir, len, holdTime);
            else if (first == EventMessageType.Skill_1_Process) op.UpdateSkillProcess(dir, len, holdTime);
            else op.UpdateSkillCancel(dir, len, holdTime);
        }
        LogAim(OfSlot(slot, first), data);
    }

    /// <summary>Tells the game mode that a role has used its star skill. A role only has this skill while it carries a full star.</summary>
    private static void Skill_5_UseHandler(ObjectDictionary? data)
    {
        if (RoleOf(data) is { } role) GameLogic.s_match.mode.RoleUseStarSkillHandler(role, data!);
        LogAim(EventMessageType.Skill_5_Use, data);
    }

    // Logs how a skill was aimed. Bots don't aim, so their entries contain default values.
    private static void LogAim(EventMessageType type, ObjectDictionary? data)
    {
        if (!GameLog.s_logEnable || RoleOf(data) is not { } role) return;
        EventLog.Write(type, role.id, role.name,
            $", OpJSType: {data.Get<SkillOpJoystickType>(EventKey.SkillOpJSType)}, Dir: {data.GetInt(EventKey.SkillDir, -1)}, DirLen: {data.GetInt(EventKey.SkillDirLen, -1)}, HoldTime: {data.GetInt(EventKey.SkillHoldTime)}");
    }
}
