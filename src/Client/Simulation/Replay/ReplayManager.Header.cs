using System;
using QVEngine;

namespace Game;

// Fills in the header of a new recording. During playback, checks whether the recording was made with the same tables and build.
public sealed partial class ReplayManager
{
    private static readonly string[] s_botCounts = ["g_still_ai_count", "g_attack_ai_count", "g_greedy_ai_count", "g_timid_ai_count"];

    /// <summary>Fills in the replay header for the battle that is starting.</summary>
    /// <param name="tables">The result of <see cref="ConfigManager.GetHash"/>.</param>
    internal void Describe(int tables)
    {
        GameConfig config = GameMain.s_gameConfig;
        CommonConfig common = config.commonConfig;
        info.configHash = tables;
        info.battleVersion = BattleVersion.Current;
        info.sceneName = config.sceneConfig.sceneName;
        info.serverName = common.serverName;
        info.netType = common.netType;
        info.matchID = GameLogic.s_match.matchID;
        info.fightID = common.fightID;
        info.seed = common.seed;
        info.aiStillNum = Count(0);
        info.aiAttackNum = Count(1);
        info.aiGreedyNum = Count(2);
        info.aiTimidNum = Count(3);
        info.errorFrame = 0;
        info.errorRoleSort = "";
        info.list.Clear();
        foreach (RoleItemConfig item in config.roleConfig.listRoleItems) info.AddPlayer(item.id, item.cfg_id, item.name, item.groupIndex, item.IsPlayer());
    }

    /// <summary>Returns the number of bots of one kind. Scripts store this number in a global variable.</summary>
    private static int Count(int kind) => EngineSystem.Instance?.LuaScriptManager?.GetObject(s_botCounts[kind]) is { } count ? Convert.ToInt32(count) : 0;

    /// <summary>
    /// Whether the current replay was recorded by another build, or with other tables, scripts or maps than this client's.
    /// </summary>
    public bool HasOtherTables { get; private set; }

    /// <summary>
    /// Logs an error if the replay was recorded with other tables, scripts or maps, or by another build. In these cases, the playback may
    /// differ from the recorded battle.
    /// </summary>
    internal void CheckTables(int tables)
    {
        int version = BattleVersion.Current;
        if (tables == info.configHash && version == info.battleVersion) return;
        HasOtherTables = true;
        Error($"ReplayManager.CheckTables: The replay was recorded with other tables, scripts or maps, or by another build, so playback may differ. Recorded config hash: [{info.configHash}], battle version: [{info.battleVersion}], current: [{tables}], [{version}].");
    }
}
