using System;
using System.Runtime.CompilerServices;

namespace Game;

/// <summary>Debug logging for events. If disabled, messages aren't formatted.</summary>
internal static class EventLog
{
    /// <summary>The log type of each event, which has the same name. Some events have none.</summary>
    private static readonly GameLogType?[] s_switches = new GameLogType?[(int)EventMessageType.Count];

    static EventLog()
    {
        for (int i = 0; i < s_switches.Length; i++)
        {
            string name = EventMessage.GetEventMessageNameByIndex(i).Replace("_AJP_", "").Replace("L2C_", "").Replace("_", "");
            if (Enum.TryParse("Event_" + name, out GameLogType type)) s_switches[i] = type;
        }
    }

    public static bool IsOn(EventMessageType type) =>
        GameLog.s_logEnable && s_switches[(int)type] is { } kind && GameLog.IsLog(kind);

    public static bool IsOn(EventMessageType type, int roleID) =>
        GameLog.s_logEnable && s_switches[(int)type] is { } kind && GameLog.IsLogSkill(kind, roleID);

    /// <param name="details">Inserted between the role and the logic frame. Starts with ", ".</param>
    public static void Write(EventMessageType type, int roleID, string? name,
        [InterpolatedStringHandlerArgument(nameof(type), nameof(roleID))] ref DebugText details)
    {
        if (details.IsOn) Write(type, roleID, name, details.ToText());
    }

    public static void Write(EventMessageType type, int roleID, string? name)
    {
        if (IsOn(type, roleID)) Write(type, roleID, name, "");
    }

    private static void Write(EventMessageType type, int roleID, string? name, string details) =>
        Write($"EventHandler.{NameOf(type)}Handler: Role id: {roleID}, Role name: {name}{details}, Logic frame: {GameLogic.s_logicFrame}");

    public static void Write(string line) => GameUtil.LogInfo(line, GameUtil.CHANNEL_SKILL, true);

    // Two messages keep their older names, as people search logs for them.
    private static string NameOf(EventMessageType type) => type switch
    {
        EventMessageType.Skill_1_OpInProgress => "UnitSkill1OpInProgress",
        EventMessageType.Skill_1_OpEnd => "UnitSkill1OpEnd",
        _ => EventMessage.GetEventMessageName(type),
    };
}
