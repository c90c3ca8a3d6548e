/*
 * Runs the benchmark named by the first argument and hands it the remaining arguments. Without a
 * name, or if the first argument is an option, BenchmarkDotNet takes over with all arguments.
 */
using System;
using System.Collections.Generic;
using BenchmarkDotNet.Running;
using Zorva.Engine;

// Names are matched exactly, including case. Entries with _ ignore further arguments. The keys
// also serve as candidates for the suggestion after a mistyped name, so a new entry needs no other
// registration.
Dictionary<string, Action<string[]>> words = new()
{
    ["drawing"] = _ => DrawingRace.Run(),
    ["drawing-game"] = _ => DrawingRace.RunGame(),
    ["drawing-bare"] = _ => DrawingRace.RunBare(),
    ["battles"] = BattleSeries.Run,
    ["late"] = LateResults.Run,
    ["views"] = ViewSeries.Run,
    ["feel"] = BattleFeel.Run,
    ["pointing"] = _ => Pointing.Run(),
    ["presses"] = PressCount.Run,
    ["recording"] = _ => RecordingRace.Run(),
    ["start"] = _ => StartRace.Run(),
    ["start-window"] = _ => StartRace.RunWindow(),
    ["net"] = _ => NetRace.Run(),
    ["net-rubbish"] = _ => NetRace.RunRubbish(),
    ["net-attack"] = NetAttack.Run,
    ["tools"] = _ => ToolsRace.Run(),
    ["arena"] = _ => ArenaFrame.Run(),
    ["arena-game"] = _ => ArenaFrame.RunGame(),
    // "film FOLDER 1 7" records a battle, all others record skills.
    ["film"] = more => (more.Length > 1 && int.TryParse(more[1], out _) ? (Action<string[]>)BattleFilm.Run : SkillFilm.Run)(more),
    ["film-unseen"] = more => SkillFilm.RunGame(more, isSeen: false),
    ["film-game"] = more => SkillFilm.RunGame(more, isSeen: true),
    ["film-battle"] = BattleFilm.RunGame,
    ["battle"] = BattleFrame.Run,
    ["battle-game"] = BattleFrame.RunGame,
    ["battle-unseen"] = BattleFrame.RunUnseen,
    ["picture"] = more => BattleMoment.Run(more[0], string.Join(' ', more[1..])),
    ["picture-game"] = more => BattleMoment.RunGame(more[0], more[1], int.Parse(more[2])),
};

// Options such as --filter '*' are passed to the micro-benchmarks.
if (args.Length == 0 || args[0].StartsWith('-')) BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
else if (words.TryGetValue(args[0], out Action<string[]>? run)) run(args[1..]);
else
{
    Console.Error.WriteLine($"Unknown benchmark \"{args[0]}\". docs/measuring.md lists them all{NearestName.Offer(args[0], words.Keys)}");
    return 2;
}
// The benchmarks return nothing, so one can report a failure through Environment.ExitCode.
// Returning 0 here would replace that value.
return Environment.ExitCode;
