namespace Game;

/// <summary>What the whole client logs through.</summary>
public static partial class GameUtil
{
    public const string CHANNEL_MAIN = "[main]:";
    public const string CHANNEL_DYNAMIC = "[dyn]:";
    public const string CHANNEL_LUA = "[lua]:";
    public const string CHANNEL_COMMON = "[com]:";
    public const string CHANNEL_NET = "[net]:";
    public const string CHANNEL_REPLAY = "[rp]:";
    public const string CHANNEL_SCENE = "[scene]";
    public const string CHANNEL_SKILL = "[skill]:";
    public const string CHANNEL_AI = "[ai]:";

    /// <param name="writeLog">False for a line that only the console shows.</param>
    public static void LogInfo(string msg, string tag, bool writeLog) => LogManager.Instance.LogInfo(msg, tag, writeLog);

    public static void LogWarning(string msg, string tag, bool writeLog) => LogManager.Instance.LogWarning(msg, tag, writeLog);

    public static void LogError(string msg, string tag, bool writeLog) => LogManager.Instance.LogError(msg, tag, writeLog);
}
