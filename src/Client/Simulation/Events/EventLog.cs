using System;
using System.Runtime.CompilerServices;

namespace Game;

/// <summary>Debug logging for events. Messages are only formatted if their type is enabled.</summary>
internal static class EventLog
{
    /// <summary>For each event, the log type that enables its messages, or null if the event is never logged.</summary>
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

    /// <param name="details">Additional text for the message. Must start with ", ", because it follows the role's name.</param>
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

    // Two events keep their old names in log messages, because people search logs for them.
    private static string NameOf(EventMessageType type) => type switch
    {
        EventMessageType.Skill_1_OpInProgress => "UnitSkill1OpInProgress",
        EventMessageType.Skill_1_OpEnd => "UnitSkill1OpEnd",
        _ => EventMessage.GetEventMessageName(type),
    };
}
