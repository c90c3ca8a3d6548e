using System.Collections.Concurrent;
using QVEngine.LuaProfiler;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The settings for debug messages, which scripts can change. Before building a message, check <see cref="s_logEnable"/>, and then either
/// <see cref="IsLog"/> or <see cref="IsLogEx"/>, so that disabled messages cost nothing.
/// </summary>
public static class GameLog
{
    public static bool s_isInit;
    public static bool s_logEnable;
    public static bool s_logReplayDetail;

    // Settings that only scripts use.
    public static bool s_logUnfinishedFightEnable;
    public static bool s_logLuaMemoryProfiler;
    public static int s_secStandAlone;
    public static int s_aiNumber;

    /// <summary>Whether each log type is enabled, indexed by <see cref="GameLogType"/>.</summary>
    public static readonly bool[] s_aLogs = new bool[(int)GameLogType.Count];

    /// <summary>
    /// For each log type, the ids of the roles, sockets or network messages to log. The dictionaries are used as sets, so their values
    /// have no meaning. They are concurrent, because network threads read them while scripts change them.
    /// </summary>
    public static readonly ConcurrentDictionary<int, int>[] s_aLogFilters = new ConcurrentDictionary<int, int>[(int)GameLogType.Count];

    public static void Init()
    {
        s_isInit = true;
        s_logEnable = false;
        s_logUnfinishedFightEnable = true;
        s_secStandAlone = 180;
        s_logReplayDetail = false;
        s_logLuaMemoryProfiler = false;
        s_aiNumber = 5;
        for (int i = 0; i < s_aLogs.Length; i++)
        {
            s_aLogs[i] = false;
            s_aLogFilters[i] = new ConcurrentDictionary<int, int>();
        }
    }

    public static bool IsLog(GameLogType type) => s_aLogs[(int)type];

    public static bool IsLogEx(GameLogType type, int id) => IsLog(type) && HasFilter(type, id);

    public static bool IsLogSkill(GameLogType type, int id) => IsLogEx(type, id);

    public static bool IsLogNet(GameLogType type, int mainID, int subID) => IsLogEx(type, GenNetID(mainID, subID));

    public static int GenNetID(int mainID, int subID) => mainID * 10000 + subID;

    public static bool HasFilter(GameLogType type, int id) => s_aLogFilters[(int)type].ContainsKey(id);

    public static void AddFilter(GameLogType type, int id) => s_aLogFilters[(int)type].TryAdd(id, 0);

    public static void RemoveFilter(GameLogType type, int id) => s_aLogFilters[(int)type].TryRemove(id, out _);

    public static void EnableFilter(GameLogType type, int id, bool enable)
    {
        if (enable) AddFilter(type, id);
        else RemoveFilter(type, id);
    }

    public static void ClearFilter(GameLogType type) => s_aLogFilters[(int)type].Clear();

    /// <summary>Starts the server of the Lua memory profiler if it isn't running yet.</summary>
    public static void OpenLuaMemoryProfiler()
    {
        const string Name = "LuaMemProfilerServer";
        if (Scene.FindAny(Name).Exists()) return;
        var server = new SceneObject(Name);
        Scene.Keep(server);
        server.Add<LuaMemoryProfilerServer>();
    }
}
