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

    /// <summary>Logs why a role didn't start a skill.</summary>
    /// <param name="reason">Only create this text if the log type Skill_SkillExeFailed is on.</param>
    public static void Refuse(string caller, Role role, SkillBaseMeta? skill, string reason) =>
        Write(GameLogType.Skill_SkillExeFailed, role.id,
            $"{caller}: Skill exe failed: Role id: {role.id}, Role name: {role.name}, Skill id: {skill?.id}, Skill name: {skill?.name}, Reason: {reason}");

    /// <summary>Logs an error that was caused by the configuration or by the calling code.</summary>
    public static void Error(string line) => GameUtil.LogError(line, GameUtil.CHANNEL_SKILL, true);
}
