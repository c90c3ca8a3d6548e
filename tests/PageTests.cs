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

/// <summary>Every sample and command in the README and docs must work as shown. For tables see <see cref="TableSampleTests"/>.</summary>
public sealed partial class PageTests(MistakeTests.Copy content) : IClassFixture<MistakeTests.Copy>
{
    // Placeholders in the commands of the docs, and the values that the test uses instead.
    private static readonly (string, string)[] s_placeholders = [("NAME", "Ann"), ("HOST", "127.0.0.1"), ("Map2", "Map1"), ("WORD", "battle"), ("BENCHMARK", "battle")];

    private static readonly string[] s_content = ["prefab", "clip", "controller", "atlas", "sound", "mat", "shader", "asset"];

    private static readonly string s_root = Path.GetDirectoryName(Folders.ApplicationData)!;

    private static IEnumerable<string> Pages(string name = "*.md") =>
        Directory.EnumerateFiles(s_root + "/docs", name).Concat(Directory.EnumerateFiles(s_root, name)).Select(File.ReadAllText);

    /// <summary>Returns the code blocks that are marked with the given language, as in "```lua".</summary>
    private static IEnumerable<string> Samples(string language, string page = "*.md") =>
        Pages(page).SelectMany(text => Sample().Matches(text)).Where(found => found.Groups[1].Value == language).Select(found => found.Groups[2].Value);

    [Fact]
    public void Every_code_block_in_the_docs_has_a_known_language() => Assert.All(Pages(), page =>
    {
        Assert.Equal(Regex.Count(page, "^```", RegexOptions.Multiline), 2 * Sample().Count(page));
        Assert.All(Sample().Matches(page), found => Assert.Contains(found.Groups[1].Value, (string[])[.. s_content, "map", "lua", "csharp", "sh"]));
    });

    [Fact]
    public void Every_content_sample_in_the_docs_works_unchanged()
    {
        foreach (string suffix in s_content)
        {
            string[] samples = [.. Samples(suffix)];
            Assert.NotEmpty(samples);
            for (int i = 0; i < samples.Length; i++) File.WriteAllText($"{content.Root}/Assets/Zorva/Prefab/Sample{i}.{suffix}", samples[i]);
        }
        File.WriteAllText(content.Root + "/Assets/Zorva/Map/Map2.map", Assert.Single(Samples("map")));
        content.ExpectRight();
    }

    /// <summary>Runs the samples in the order of the page, because some build on earlier ones.</summary>
    [Fact]
    public void Every_script_sample_in_the_docs_runs()
    {
        using GameRun game = new();
        using LogLines log = new();
        game.Run("local net, address, port = Game.NetTcpUtil(), '127.0.0.1', 9\n" + string.Join('\n', Samples("lua", "scripts.md").Select(AsStatement)));
        game.Frames(5);

        // One of the docs' sample scripts heals the player after a kill. Another one shows a screen during a battle.
        Role role = game.Begin("1p-2s").roles.player!;
        role.AddHP(-300, null);
        int hp = role.model.Hp;
        GameMain.s_eventManager.Send(EventMessageType.RoleKillComplete, new() { [EventKey.RoleAttackerID] = role.id });
        Assert.Equal((hp + 200, true), (role.model.Hp, Scene.Find("UIRoot/Feats").Exists()));
        game.Run("Battle.leave()");
        game.Frames(2);
        Assert.False(Scene.Find("UIRoot/Feats").Exists());
        Assert.False(log.Exists(line => line.Contains("DoString:") || line.Contains("rror")), string.Join('\n', log));
    }

    /// <summary>Wraps modules and table entries in a statement, so that all samples can run in one script.</summary>
    private static string AsStatement(string sample) =>
        sample.StartsWith('{') ? $"local _ = {{ {sample} }}" : sample.Contains("\nreturn ") ? $"local _ = (function()\n{sample}\nend)()" : sample;

    [Fact]
    public async Task Every_component_sample_in_the_docs_compiles()
    {
        // Compile the samples outside the test project: it can access the engine's internal members, but modders' components can't.
        string runtime = RuntimeEnvironment.GetRuntimeDirectory(), dotnet = Path.GetFullPath(runtime + "/../../..");
        string compiler = Directory.GetDirectories(dotnet + "/sdk", "10.*").Max() + "/Roslyn/bincore/csc.dll", file = content.Root + "/Sample.cs";
        string known = string.Concat(new[] { "System.Runtime", "System.Private.CoreLib", "System.Numerics.Vectors" }.Select(name => $" -r:{runtime}/{name}.dll"));
        foreach (string sample in Samples("csharp"))
        {
            File.WriteAllText(file, sample);
            using Process build = Process.Start(new ProcessStartInfo(dotnet + "/dotnet", $"exec {compiler} -nologo -nostdlib -t:library -out:{file}.dll{known} -r:\"{typeof(Behaviour).Assembly.Location}\" {file}") { RedirectStandardOutput = true })!;
            Assert.Empty(await build.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken));
        }
    }

    [Fact]
    public void Every_command_in_the_docs_works()
    {
        string[] commands = [.. Samples("sh").SelectMany(sample => sample.Split('\n')).Concat(Pages().SelectMany(page => Inline().Matches(page)).Select(found => found.Groups[1].Value))
            .Select(line => line.Split("  ")[0]).Where(line => line.StartsWith("./") || line.StartsWith("dotnet ")).Distinct()];
        Assert.True(commands.Length > 8);
        using VirtualDisplay display = new();
        foreach (string command in commands)
        {
            string[] words = s_placeholders.Aggregate(command, (text, word) => text.Replace(word.Item1, word.Item2)).Split(' ');
            string options = string.Join(' ', words[1..]);
            switch (words[0])
            {
                case "./play":
                    using (Process game = display.Start(s_root + "/src/Desktop/bin/Release/net10.0/Zorva.Desktop", options + " --frames 2 --picture /dev/null")) Assert.True(game.WaitForExit(Patience.Milliseconds) && game.ExitCode == 0, command);
                    break;
                case "./relay" when options == "--help":
                    break;
                case "./relay":
                    using (new RelayRun(options)) break;
                case "./test":
                    string pattern = words is [_, "-method", var method] ? method.Trim('\'', '*') : "";
                    Assert.True(typeof(PageTests).Assembly.GetTypes().Any(type => type.GetMethods().Any(test => test.IsDefined(typeof(FactAttribute)) && test.Name.Contains(pattern))), command);
                    break;
                case "dotnet":
                    Assert.Contains($"[\"{words[Array.IndexOf(words, "--") + 1]}\"]", File.ReadAllText(s_root + "/bench/Program.cs"));
                    break;
                default:
                    Assert.Fail("Unknown command: " + command);
                    break;
            }
        }
    }

    [GeneratedRegex(@"^```(\w+)\n(.*?)^```", RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex Sample();

    [GeneratedRegex(@"`((?:\./|dotnet run )[^`]+)`")]
    private static partial Regex Inline();
}
