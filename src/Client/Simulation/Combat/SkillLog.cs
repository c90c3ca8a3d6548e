using System.Runtime.CompilerServices;

namespace Game;

/// <summary>The debug lines of fights. While the switch is off for a role, no text is built.</summary>
internal static class SkillLog
{
    public static bool IsOn(GameLogType kind, int roleID) => GameLog.s_logEnable && GameLog.IsLogSkill(kind, roleID);

    public static void Write(GameLogType kind, int roleID,
        [InterpolatedStringHandlerArgument(nameof(kind), nameof(roleID))] ref DebugText line)
    {
        if (line.IsOn) GameUtil.LogInfo(line.ToText(), GameUtil.CHANNEL_SKILL, true);
    }

    /// <summary>A fault of the tables or of a caller.</summary>
    public static void Error(string line) => GameUtil.LogError(line, GameUtil.CHANNEL_SKILL, true);
}
