using System;
using System.Diagnostics;
using System.IO;
using Game;
using Zorva.Engine;
using Zorva.Tests;

/// <summary>
/// The cost of a ten-minute replay. It must use less than 10 MB of memory, and take less than 300 ms to save and 500 ms to load.
/// <c>dotnet run -c Release --project bench -- recording</c>
/// </summary>
internal static class RecordingRace
{
    private const int TenMinutes = 9000;

    public static void Run()
    {
        EngineLog.Output = TextWriter.Null;
        using GameRun game = new();
        Battle.Current.setup.withoutViews = true;
        game.Run("""
            local config = Game.GameMain.s_gameConfig
            config.matchMetas:Get(1).total_frame, config.modeMetas:GetModeMeta(2, 1).star_win_count = 10000, 1000
            require('Battle').start { match = 1, seed = 1, lineUp = '1a-2g-3t-2a-3g-1t', run = function() end }
            """);
        game.Until(GameMain.s_gameLogic.IsLogicEnable);
        Time("play", () =>
        {
            for (int i = 0; i < TenMinutes; i++) GameMain.s_gameServer.PushFrame();
        });
        ReplayManager recorded = GameLogic.s_lockstep.replayManager;
        // The first run isn't measured, because it includes JIT compilation.
        recorded.SaveReplay();
        new ReplayManager().LoadReplay(recorded.pathReplay);
        Time("save", recorded.SaveReplay);
        long before = GC.GetTotalMemory(true);
        ReplayManager read = new();
        Time("load", () => read.LoadReplay(recorded.pathReplay));
        Console.WriteLine($"{(GC.GetTotalMemory(true) - before) / 1048576f:0.0} MB for {read.GetFrameCount()} frames in memory, {new FileInfo(recorded.pathReplay).Length / 1048576f:0.0} MB in its file");
    }

    private static void Time(string what, Action work)
    {
        Stopwatch clock = Stopwatch.StartNew();
        work();
        Console.WriteLine($"{what}: {clock.Elapsed.TotalMilliseconds:0} ms");
    }
}
