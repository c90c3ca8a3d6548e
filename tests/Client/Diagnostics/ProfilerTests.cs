/*
 * Tests the logic frame profiler, which keeps its data in static members. Its Begin and End calls
 * must be nested: a frame holds parts, and a part holds smaller parts. The tests check the
 * interval between frames, the printed line, the saved file and the functions that scripts call.
 */
using System.IO;
using System.Linq;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ProfilerTests
{
    /// <summary>
    /// Starts each test with fresh data, since the profiler is static.
    /// </summary>
    public ProfilerTests() => GameProfiler.Init();

    [Fact]
    public void The_profiler_shows_a_longer_interval_only_for_late_logic_frames()
    {
        (int Frame, uint Time, int Rtt)[] frames = [(0, 1000, 66), (1, 1250, 250), (2, 1316, 66), (3, 1326, 66), (4, 1300, 66), (9, 5000, 66), (-1, 5100, 66), (90_001, 5200, 66)];
        // Frame 1 comes 250 ms after frame 0, so it shows 250. Frame 3 comes after just 10 ms and
        // frame 4 has an earlier time, yet both show 66. Frames 9, -1 and 90,001 don't follow
        // their predecessors, so their gaps don't count.
        foreach ((int frame, uint time, int rtt) in frames)
        {
            GameProfiler.BeginProfiler_Logic(frame, time);
            GameProfiler.EndProfiler_Logic(true);
            Assert.Equal(rtt, GameProfiler.GetRtt());
        }
        Assert.Equal(GameProfiler.s_nMaxLogicFrame, GameProfiler.s_listLogicDatas.Count);
    }

    [Fact]
    public void The_profiler_lists_the_parts_of_a_logic_frame()
    {
        GameProfiler.BeginProfiler_Logic(0, 1);
        // A smaller part needs an open part around it; without one, nothing is recorded.
        Assert.Null(GameProfiler.BeginProfiler_Logic2("lost", 5, 1));
        GameProfiler.BeginProfiler_Logic1("bots", 5);
        GameProfiler.BeginProfiler_Logic2("paths", 5, 1);
        GameProfiler.EndProfiler_Logic2(5, 1, null);
        GameProfiler.EndProfiler_Logic1(5, null);
        GameProfiler.EndProfiler_Logic(false);
        Assert.Matches(@"^frame: 0,0,\[:.*\],\[rtt:66\]\{\[5_bots:.*%\)\{\[5_1_paths:.*%\)\}\}$", GameProfiler.printLine(GameProfiler.s_listLogicDatas[0]));

        GameProfiler.SaveLogGame("Map1", "../..", "a:b");
        string file = Directory.GetFiles(Folders.PersistentData, "log_game_*").Single();
        // Slashes and colons become underscores, so '../..' can't lead out of the folder.
        Assert.StartsWith("log_game_Map1_.._.._a_b_", Path.GetFileName(file));
        File.Delete(file);
    }

    [Fact]
    public void A_script_can_collect_times_and_counts_in_a_table()
    {
        using LuaState lua = new();
        Assert.Equal("2 1", lua.Load("""
            local Profiler, found = Game.GameProfiler, {}
            for _ = 1, 2 do Profiler.PushNum('hits', found) end
            Profiler.EndTimerPro('time', found)
            return found.hits.count .. ' ' .. found.time.count
            """u8, "profiler.lua").Call());
    }
}
