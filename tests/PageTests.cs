/*
 * Takes code blocks, links and commands out of the Markdown pages in the project's folder and its
 * docs folder, and tries them. Pages reads the files, Samples picks the blocks of one language,
 * and the regular expressions at the end define what counts as a block, a link or an inline
 * command. Content samples go into a temporary project, Lua samples run in a game, the C# sample
 * is compiled and loaded, and commands are started or checked against the code that they name. The
 * tests read the pages at run time, so editing a page changes what is tested. Many checks also
 * demand that something was found, because an empty list would pass unnoticed.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using System.Threading.Tasks;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Every sample and command in the README and docs must work as shown. <see cref="TableSampleTests"/> and <see cref="ContentSampleTests"/> also try some of them in battles.</summary>
public sealed partial class PageTests
{
    // Names in the commands of the docs, and those that the test uses instead, with the test game.
    private static readonly (string, string)[] s_placeholders = [("NAME", "Ann"), ("HOST", "127.0.0.1"), ("Map2", "Map1"), ("Character/Blade", "Character/Mage"), ("WORD", "battle"), ("BENCHMARK", "battle")];

    /// <summary>
    /// Each language is also the file suffix under which its samples are saved, and needs at least
    /// one sample in the docs.
    /// </summary>
    private static readonly string[] s_content = ["prefab", "clip", "controller", "atlas", "sound", "mat", "shader", "asset"];

    private static readonly string s_root = TestGame.Project;

    /// <summary>
    /// The pattern applies to both folders but not to their subfolders, so a full name such as
    /// "scripts.md" selects a page in either place.
    /// </summary>
    internal static IEnumerable<string> Pages(string name = "*.md") =>
        Directory.EnumerateFiles(s_root + "/docs", name).Concat(Directory.EnumerateFiles(s_root, name)).Select(File.ReadAllText);

    /// <summary>Returns the code blocks that are marked with the given language, as in "```lua".</summary>
    internal static IEnumerable<string> Samples(string language, string page = "*.md") =>
        Pages(page).SelectMany(text => Sample().Matches(text)).Where(found => found.Groups[1].Value == language).Select(found => found.Groups[2].Value);

    [Fact]
    public void Every_code_block_in_the_docs_has_a_known_language() => Assert.All(Pages(), page =>
    {
        // Each block has an opening and a closing fence, so three blocks need six. A block without
        // a language isn't matched by Sample, but its two fences are counted, and the numbers
        // differ.
        Assert.Equal(Regex.Count(page, "^```", RegexOptions.Multiline), 2 * Sample().Count(page));
        Assert.All(Sample().Matches(page), found => Assert.Contains(found.Groups[1].Value, (string[])[.. s_content, "map", "lua", "csharp", "sh"]));
    });

    [Fact]
    public void Every_link_in_the_docs_leads_to_an_existing_file()
    {
        foreach (string page in Directory.GetFiles(s_root + "/docs", "*.md").Append(s_root + "/README.md"))
        {
            // Links are relative to the folder of their page, not to the project's folder.
            string[] links = [.. Link().Matches(File.ReadAllText(page)).Select(found => Path.Combine(Path.GetDirectoryName(page)!, found.Groups[1].Value))];
            // Each page needs a link to a file. This also fails if the pattern stops matching.
            Assert.NotEmpty(links);
            Assert.All(links, link => Assert.True(Path.Exists(link), $"{page} refers to {link}, which doesn't exist."));
        }
    }

    [Fact]
    public void Every_content_sample_in_the_docs_works_unchanged()
    {
        using ContentProject project = new();
        foreach (string suffix in s_content)
        {
            string[] samples = [.. Samples(suffix)];
            Assert.NotEmpty(samples);
            // The number keeps samples with the same suffix apart, and all of them end up in one
            // project.
            for (int i = 0; i < samples.Length; i++) project.Write($"Prefab/Sample{i}.{suffix}", samples[i]);
        }
        // Single fails if the docs have no map sample or a second one.
        project.Write("Map/Map2.map", Assert.Single(Samples("map")));
        project.ExpectNoMessages(bakesMaps: true);
    }

    /// <summary>Runs the samples in the order of the page, because some build on earlier ones.</summary>
    [Fact]
    public void Every_script_sample_in_the_docs_does_what_the_text_says()
    {
        using RelayRun relay = new();
        using GameRun game = new();
        using LogLines log = new();
        // The samples are joined into one script, so a later one can use the locals of an earlier
        // one. The first line supplies variables for the connection to this relay. Locals end with
        // the script, so the global "spinner" keeps the slime for the check in the next script.
        game.Run($"local net, address, port = Zorva.Engine.SceneObject('net'):Add(Game.NetTcpUtil), '127.0.0.1', {relay.Port}\n"
            + string.Join('\n', Samples("lua", "scripts.md").Select(AsStatement))
            + "\nspinner = slime assert(gold and slime.Transform.LocalPosition.X == 20)");
        relay.Line("Ann joined");
        game.Frames(5);
        game.Run("assert(spinner.Transform.LocalEuler.Y ~= 0)");

        // A screen that replaces the menu until the player presses Escape.
        game.Run("require('UI.MainMenu').ENTRIES[3].run()");
        Assert.Equal((true, false), (Shows("Shop"), Shows("MainMenu")));
        game.Backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)Key.Escape));
        game.Frames(2);
        Assert.Equal((false, true), (Shows("Shop"), Shows("MainMenu")));

        // Rules for kills and for entering grass, and a screen that counts the kills.
        RoleManager roles = game.Begin("1p-2s").roles;
        // The HP are read after the loss of 300, so the sums below count from there.
        Role player = roles.player!;
        player.AddHP(-300, null);
        int hp = player.model.Hp;
        for (int i = 0; i < 2; i++) GameMain.s_eventManager.Send(EventMessageType.RoleEnterGrass, new() { [EventKey.RoleID] = player.id });
        // The first visit to the grass gives 10 HP and the second one 20.
        Assert.Equal(hp + 10 + 20, player.model.Hp);
        // The attacker's ID makes this the player's kill.
        roles.Get(2)!.AddHP(-10000, new() { [EventKey.RoleAttackerID] = player.id });
        GameRun.Push();
        // The 30 HP from the grass and 200 for the kill make 230.
        Assert.Equal((hp + 230, "Kills: 1"), (player.model.Hp, Scene.FindAny("count")!.Get<Label>()!.Text));
        // Looks for a message that is exactly "2", not for one that contains it.
        Assert.Contains("2", log);
        game.Run("Battle.leave()");
        game.Frames(2);
        Assert.False(Shows("Feats"));
        // "rror" finds both "Error" and "error".
        Assert.False(log.Exists(line => line.Contains("DoString:") || line.Contains("rror")), string.Join('\n', log));
    }

    private static bool Shows(string screen) => Scene.Find("UIRoot/" + screen).Exists();

    /// <summary>A client that reconnects gets some events later than the others, and replays start without a menu.</summary>
    [Fact]
    public void Rules_written_as_in_the_docs_keep_reconnecting_clients_and_replays_in_sync()
    {
        const int Frames = 900;
        using ModScript mod = new("Mods", Samples("lua", "scripts.md").Single(sample => sample.Contains("RoleEnterGrass")));
        using GameRun game = new();
        using LogLines log = new();
        // The page also allows these two places, and these random numbers.
        game.Run("""
            local function change() Game.GameLogic.s_roles:Get(1):AddHP(Game.MathUtil.Random(-6, 6, 0, 0, 0)) end
            Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.Skill_1_Use, change, false)
            require("Signals").on("SimulateFinish", change)
            """);
        // The number of visits is compared together with the hash of the game's state, so an event
        // that is handled twice or not at all is noticed too.
        int visits = 0;
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleEnterGrass, _ => visits++, false);

        Begin("false");
        GameRun.Push(Frames);
        (int, string) expected = Now();
        // Without enough visits the rule would hardly run, and the comparisons below would prove
        // little.
        Assert.InRange(expected.Item1, 10, 1000);
        GameRun.Push();
        game.Run("Game.GameLogic.s_lockstep.replayManager:SaveReplay()");

        Begin("true");
        // The second battle gets its frames by reconnecting instead of one by one, and must reach
        // the same result as the first.
        MissedFrames.Open(Frames - 1);
        GameMain.s_gameLogic.StartReconnect(false);
        game.Until(() => !GameLogic.s_reconnect);
        Assert.Equal(expected, Now());

        // The replay skips ahead to the frame at which the first battle was measured, and pauses
        // there.
        game.Run($"Game.GameLogic.s_replayDirectToEnable, Game.GameLogic.s_replayDirectToFrame = true, {Frames} assert(Battle.replay())");
        game.Until(() => GameLogic.s_replayPause);
        Assert.Equal(expected, Now());
        Assert.DoesNotContain(log, line => line.Contains("DoString:"));

        void Begin(string isBack)
        {
            // Both battles need the same seed and line-up, or their hashes couldn't be equal.
            game.Run($"Battle = require 'Battle' Battle.start {{ match = 1, seed = 42, lineUp = '1p-2r-3a-1g-2t-3a', kind = 'tcp', isBack = {isBack}, run = function() end }}");
            game.Until(GameMain.s_gameLogic.IsLogicEnable);
        }

        (int, string) Now()
        {
            (int, string) now = (visits, GameLogic.s_lockstep.GetHashString());
            // The next run counts from zero, so Now must be called exactly once per run.
            visits = 0;
            return now;
        }
    }

    /// <summary>
    /// Converts a sample to a statement, so that all can run in one script. The only module becomes UI.Shop.
    /// </summary>
    private static string AsStatement(string sample) =>
        sample.Contains("\nreturn ") ? $"package.preload['UI.Shop'] = function()\n{sample}\nend" : sample;

    [Fact]
    public async Task The_component_sample_in_the_docs_rotates_its_object()
    {
        // Compile the sample outside the test project: it can access the engine's internal members, but modders' components can't.
        using ContentFolder folder = new(("Spinner.cs", Assert.Single(Samples("csharp"))));
        // The runtime is three folders below the root of the .NET installation, as in
        // shared/Microsoft.NETCore.App/10.0.0, and the SDK with the compiler is under the same
        // root.
        string runtime = RuntimeEnvironment.GetRuntimeDirectory(), dotnet = Path.GetFullPath(runtime + "/../../..");
        string compiler = Directory.GetDirectories(dotnet + "/sdk", "10.*").Max() + "/Roslyn/bincore/csc.dll", file = folder.Root + "/Assets/Zorva/Spinner.cs";
        // Because of -nostdlib, the sample knows only these assemblies and the engine. A sample
        // that uses another library needs it added here.
        string known = string.Concat(new[] { "System.Runtime", "System.Private.CoreLib", "System.Numerics.Vectors" }.Select(name => $" -r:{runtime}/{name}.dll"));
        using Process build = Process.Start(new ProcessStartInfo(dotnet + "/dotnet", $"exec {compiler} -nologo -nostdlib -t:library -out:{file}.dll{known} -r:\"{typeof(Behaviour).Assembly.Location}\" {file}") { RedirectStandardOutput = true })!;
        // With -nologo, the compiler prints only errors and warnings, so either of them fails the
        // test. Reading to the end also waits until the compiler is done with the file.
        Assert.Empty(await build.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken));

        using EngineLoop loop = new(new NullBackend(), new EngineOptions());
        SceneObject holder = new("holder");
        // Loading from bytes keeps the file unlocked. The sample's first public type must be the
        // component.
        holder.Add(Assembly.Load(File.ReadAllBytes(file + ".dll")).GetExportedTypes()[0]);
        // The first step isn't measured, so only the difference between two later angles counts.
        loop.Step(0.1f);
        float before = holder.Transform.LocalEuler.Y;
        loop.Step(0.1f);
        // The step of 0.1 must turn the object by 9 degrees, which is a speed of 90 per second.
        Assert.Equal(9, holder.Transform.LocalEuler.Y - before, 0.01);
    }

    [Fact]
    public void Every_command_in_the_docs_works()
    {
        // Commands come from the lines of "sh" blocks and from inline code. Two spaces separate a
        // command from its explanation, which is cut off.
        string[] commands = [.. Samples("sh").SelectMany(sample => sample.Split('\n')).Concat(Pages().SelectMany(page => Inline().Matches(page)).Select(found => found.Groups[1].Value))
            .Select(line => line.Split("  ")[0]).Where(line => line.StartsWith("./") || line.StartsWith("dotnet ")).Distinct()];
        Assert.True(commands.Length > 8);
        using VirtualDisplay display = new();
        using ProgramCopy copy = new();
        foreach (string command in commands)
        {
            // Placeholders are replaced as plain text, even within a word, and the result is split
            // at each space without regard to quotes.
            string[] words = s_placeholders.Aggregate(command, (text, word) => text.Replace(word.Item1, word.Item2)).Split(' ');
            string options = string.Join(' ', words[1..]);
            switch (words[0])
            {
                case "./play":
                    // The added options end the game after two frames and discard its picture. It
                    // must then return 0.
                    using (Process game = display.Start(copy.Program, options + " --frames 2 --picture /dev/null")) Assert.True(game.WaitForExit(Patience.Milliseconds) && game.ExitCode == 0, command);
                    break;
                // This case must stand before the general one, which starts a relay with the
                // options.
                case "./relay" when options == "--help":
                    break;
                case "./relay":
                    // Starting the relay is the whole check. The using statement stops it again,
                    // even though break leaves the block.
                    using (new RelayRun(options)) break;
                case "./test":
                    // Running ./test here would start this test again, so only its filter is
                    // checked: '*battle*' becomes "battle", and the name of some test must contain
                    // it. Without a filter, any test will do.
                    string pattern = words is [_, "-method", var method] ? method.Trim('\'', '*') : "";
                    Assert.True(typeof(PageTests).Assembly.GetTypes().Any(type => type.GetMethods().Any(test => test.IsDefined(typeof(FactAttribute)) && test.Name.Contains(pattern))), command);
                    break;
                case "dotnet":
                    // The benchmark isn't run either. For "-- battle", its program must contain
                    // ["battle"].
                    Assert.Contains($"[\"{words[Array.IndexOf(words, "--") + 1]}\"]", File.ReadAllText(s_root + "/bench/Program.cs"));
                    break;
                default:
                    // A new program in the docs needs a case of its own here.
                    Assert.Fail("Unknown command: " + command);
                    break;
            }
        }
    }

    /// <summary>
    /// The lazy second group ends at the first line that starts with a fence. It contains the code
    /// with its last line break, and the first group contains the language.
    /// </summary>
    [GeneratedRegex(@"^```(\w+)\n(.*?)^```", RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex Sample();

    /// <summary>Matches links to other files, without the heading after "#".</summary>
    [GeneratedRegex(@"\]\((?!https?:)([^)#]+)")]
    private static partial Regex Link();

    /// <summary>
    /// Matches only code that starts with "./" or "dotnet run ", and returns it without the
    /// backticks.
    /// </summary>
    [GeneratedRegex(@"`((?:\./|dotnet run )[^`]+)`")]
    private static partial Regex Inline();
}
