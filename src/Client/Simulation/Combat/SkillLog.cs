using System.Runtime.CompilerServices;

namespace Game;

/// <summary>Debug logging for skills. Messages are only formatted if logging is enabled for the role.</summary>
internal static class SkillLog
{
    public static bool IsOn(GameLogType kind, int roleID) => GameLog.s_logEnable && GameLog.IsLogSkill(kind, roleID);

    public static void Write(GameLogType kind, int roleID,
        [InterpolatedStringHandlerArgument(nameof(kind), nameof(roleID))] ref DebugText line)
    {
        if (line.IsOn) GameUtil.LogInfo(line.ToText(), GameUtil.CHANNEL_SKILL, true);
    }

    /// <summary>Logs an error that was caused by the configuration or by the calling code.</summary>
    public static void Error(string line) => GameUtil.LogError(line, GameUtil.CHANNEL_SKILL, true);
}
