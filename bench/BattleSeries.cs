using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Text.RegularExpressions;
using Game;
using Zorva.Engine;
using Zorva.Tests;

/// <summary>
/// Plays battles between six bots as fast as possible. Prints the result of each battle, then statistics about the roles, their skills and
/// the bots' behaviour. The roles change places in the line-up from battle to battle, so that no role is always controlled by the better
/// bots. Battle.lua explains the format of line-ups. Here, the letter "p" stands for a <see cref="SimplePlayer"/>.
/// <c>dotnet run -c Release --project bench -- battles [match] [number] [first seed] [line-up]</c>
/// </summary>
internal static partial class BattleSeries
{
    private const string LineUp = "1a-2a-3g-1a-2g-3a";
    private const int Roles = 3;

    public static void Run(string[] arguments)
    {
        int match = Number(arguments, 0, 1), number = Number(arguments, 1, 10), first = Number(arguments, 2, 1);
        string lineUp = arguments.Length > 3 ? arguments[3] : LineUp;
        EngineLog.Output = TextWriter.Null;
        HashSet<string> errors = [];
        EngineLog.Written += (kind, text, _) =>
        {
            if (kind is LogKind.Error or LogKind.Exception && errors.Add(text)) Console.Error.WriteLine(text);
        };
        using GameRun game = new();
        Battle.Current.setup.withoutViews = true;
        game.Run("Battle = require 'Battle'");
        FightCount fights = new();
        BattleAims aims = new();
        Console.WriteLine("seed  winner          length  stars  lead  last hash   times real time  frame µs  bytes a frame  preparation ms  MB in use");
        for (int seed = first; seed < first + number; seed++) Play(game, match, seed, Turn(lineUp, seed), fights, aims);
        fights.Print();
        aims.Print();
    }

    internal static int Number(string[] arguments, int index, int missing) =>
        arguments.Length > index ? int.Parse(arguments[index], CultureInfo.InvariantCulture) : missing;

    internal static string Turn(string lineUp, int seed) =>
        Skin().Replace(lineUp, skin => ((skin.Value[0] - '1' + seed - 1) % Roles + 1).ToString(CultureInfo.InvariantCulture));

    [GeneratedRegex(@"\b[1-3](?=[a-z])")]
    private static partial Regex Skin();

    internal static bool IsDecided(BaseMode mode) => mode is StarMode stars
        ? stars.isMatchComplete || Math.Max(stars.mainTeam.TotalStar, stars.enemyTeam.TotalStar) >= RoleModel.s_StarWinCount
        : GameLogic.s_roles.winner != null;

    private static void Play(GameRun game, int match, int seed, string lineUp, FightCount fights, BattleAims aims)
    {
        var clock = Stopwatch.StartNew();
        game.Run($"Battle.start {{ match = {match}, seed = {seed}, lineUp = '{lineUp}', run = function() end, failed = function(why) problem = why or 'its map is damaged' end }}");
        game.Until(() => GameMain.s_gameLogic.IsLogicEnable() || game.Get("problem") != null);
        if (game.Get("problem") is { } problem)
        {
            Console.Error.WriteLine($"This battle can't begin: {problem}");
            Environment.Exit(1);
        }
        double preparation = clock.Elapsed.TotalMilliseconds;

        clock.Reset();
        long bytes = 0;
        int frame = 0, leads = 0, leader = 0;
        bool isOver = false;
        GameMain.s_eventManager.AddEventListener((int)EventMessageType.L2C_BattleStop, _ => isOver = true, true);
        fights.Watch();
        aims.Watch(seed);
        BaseMode mode = GameLogic.s_match.mode;
        SimplePlayer player = new();
        while (!isOver && frame < GameLogic.LastFrame)
        {
            player.Act();
            long before = GC.GetAllocatedBytesForCurrentThread();
            clock.Start();
            GameMain.s_gameServer.PushFrame();
            clock.Stop();
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
            frame++;
            fights.Look();
            aims.Look();
            int ahead = Math.Sign(mode.GetResult());
            if (ahead != 0 && ahead != leader) (leader, leads) = (ahead, leads + 1);
            // The scripts end a decided battle in the next rendered frame.
            if (IsDecided(mode)) game.Frames(1);
        }
        double seconds = clock.Elapsed.TotalSeconds;
        int hash = GameLogic.s_lockstep.hash;
        fights.Add(mode, frame);
        string winner = GameLogic.s_roles.winner?.name ?? (mode.GetResult() is var lead && lead == 0 ? "nobody" : lead > 0 ? "team " + ((StarMode)mode).mainTeam.id : "team " + ((StarMode)mode).enemyTeam.id);
        string stars = mode is StarMode star ? $"{star.mainTeam.TotalStar}:{star.enemyTeam.TotalStar}" : "";
        game.Run("Battle.leave()");
        long memory = GC.GetTotalMemory(true);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{seed,4}  {winner,-14} {frame / 15f,6:0.0} s  {stars,5}  {leads,4}  {hash,10:X8} {frame / 15f / seconds,16:0} {seconds * 1e6 / frame,9:0.0} {bytes / frame,14} {preparation,15:0.0} {memory / 1048576f,10:0.0}"));
    }
}
