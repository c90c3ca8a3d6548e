/*
 * Checks the switches and id filters that decide whether GameLog logs something, the fixed numbers
 * of its log types and the opening of the memory profiler. The switches and filters are static,
 * and xUnit creates a new instance for each test, so the constructor runs Init before every one.
 */
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class GameLogTests
{
    public GameLogTests() => GameLog.Init();

    [Fact]
    public void An_enabled_log_type_logs_only_the_ids_in_its_filter()
    {
        const GameLogType Kind = GameLogType.Event_Skill1Use;
        GameLog.AddFilter(Kind, 7);
        // Adding the same id twice must be harmless, and disabling it once below must be enough.
        GameLog.AddFilter(Kind, 7);
        Assert.True(GameLog.HasFilter(Kind, 7));
        // The filter alone is not enough: the type's own switch is still off.
        Assert.False(GameLog.IsLogSkill(Kind, 7));

        GameLog.s_aLogs[(int)Kind] = true;
        Assert.True(GameLog.IsLog(Kind));
        Assert.True(GameLog.IsLogSkill(Kind, 7));
        Assert.False(GameLog.IsLogSkill(Kind, 8));

        GameLog.EnableFilter(Kind, 7, false);
        Assert.False(GameLog.IsLogSkill(Kind, 7));
        Assert.True(GameLog.IsLog(Kind));
    }

    [Fact]
    public void Logged_network_messages_can_be_filtered_by_their_ids()
    {
        GameLog.s_aLogs[(int)GameLogType.Net_Push] = true;
        // The two parts of a message id are joined as 3 × 10000 + 151 = 30151, so the pair 3 and
        // 150 becomes 30150 and misses the filter.
        GameLog.AddFilter(GameLogType.Net_Push, 30151);
        Assert.True(GameLog.IsLogNet(GameLogType.Net_Push, 3, 151));
        Assert.False(GameLog.IsLogNet(GameLogType.Net_Push, 3, 150));
    }

    [Fact]
    public void Log_types_keep_the_numbers_that_scripts_use()
    {
        // Adding a log type in the middle of the enum would shift the numbers after it and fail
        // one of these checks.
        Assert.Equal(GameLogType.Common_Random, (GameLogType)7);
        Assert.Equal(GameLogType.Skill_NotValidation, (GameLogType)19);
        Assert.Equal(GameLogType.Event_Skill1OpStart, (GameLogType)60);
        Assert.Equal(GameLogType.Event_BattleFinish, (GameLogType)165);
    }

    [Fact]
    public void The_memory_profiler_is_opened_only_once()
    {
        using var loop = new EngineLoop(new NullBackend(), new EngineOptions());
        GameLog.OpenLuaMemoryProfiler();
        SceneObject? server = Scene.Find("LuaMemProfilerServer");
        GameLog.OpenLuaMemoryProfiler();
        server!.Destroy();
        // If the second call had created another object, it would still be found after the first
        // was destroyed.
        Assert.Null(Scene.Find("LuaMemProfilerServer"));
    }
}
