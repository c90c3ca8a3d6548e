namespace Game;

/// <summary>Classifies events by id, and lists the events that make a running skill continue with another action.</summary>
public static class EventMessage
{
    /// <summary>The number of events per skill slot. Adding it to an event's id gives the id of the same event for the next slot.</summary>
    internal const int EventsPerSkill = EventMessageType.Skill_2_OpStart - EventMessageType.Skill_1_OpStart;

    // Indexed by SkillJumpType.
    public static int[] s_aSkillJumpEventIDs = new int[(int)SkillJumpType.Count];
    public static string[] s_aSkillJumpNames = new string[(int)SkillJumpType.Count];

    static EventMessage()
    {
        for (int i = 0; i < s_aSkillJumpEventIDs.Length; i++)
        {
            s_aSkillJumpEventIDs[i] = (int)EventMessageType.Skill_AJP_ActionComplete + i;
            s_aSkillJumpNames[i] = GetEventMessageNameByIndex(s_aSkillJumpEventIDs[i]);
        }
    }

    public static string GetEventMessageName(EventMessageType type) => type.ToString();
    public static string GetEventMessageNameByIndex(int index) => GetEventMessageName((EventMessageType)index);

    /// <summary>Returns whether the event is the use of a skill in slots 1 to 4. Only damage caused by such events can be dodged.</summary>
    public static bool IsActiveSkillEvent(int eventID) => IsSkillEvent(eventID) || eventID == (int)EventMessageType.Skill_4_Use;

    /// <summary>
    /// Returns whether the event starts the skill in slot 1, 2 or 3. All other events, including Skill_4_Use, can only trigger passive and
    /// global skills.
    /// </summary>
    public static bool IsSkillEvent(int eventID) =>
        (EventMessageType)eventID is EventMessageType.Skill_1_Use or EventMessageType.Skill_2_Use or EventMessageType.Skill_3_Use;

    /// <summary>Always returns false, because there are no events for using tools.</summary>
    public static bool IsToolEvent(int eventID) => false;

    public static int GetSkillJumpEventID(SkillJumpType type) => s_aSkillJumpEventIDs[(int)type];
    public static int GetSkillJumpEventIDByIndex(int index) => s_aSkillJumpEventIDs[index];
    public static string GetSkillJumpName(SkillJumpType type) => s_aSkillJumpNames[(int)type];
    public static string GetSkillJumpNameByIndex(int index) => s_aSkillJumpNames[index];
}
