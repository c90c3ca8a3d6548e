using System;
using System.Diagnostics;
using System.IO;
using System.Threading.Tasks;
using Xunit;

namespace Zorva.Tests;

[Trait("Tests", "programs")]
public sealed partial class ProgramTests
{
    [Theory]
    [InlineData("--scene Nowhere", "", "There is no scene named \"Nowhere\"")]
    [InlineData("--picture /dev/null/picture.png --frames 1", "", "The screenshot can't be saved")]
    [InlineData("--headless", "", "--headless only works together with --join")]
    [InlineData("--headless --join --server a..b", "", "The server \"a..b\" wasn't found")]
    [InlineData("", "-extension GLX", "The game needs OpenGL 3.3")]
    public async Task The_program_exits_with_an_explanation_if_an_option_or_the_display_is_unusable(string arguments, string display, string message)
    {
        using VirtualDisplay virtualDisplay = new(display);
        using Process game = virtualDisplay.Start(WindowTests.ProgramPath(), "--develop " + arguments);
        Task<string> output = game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        Task<string> errors = game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        bool ended = game.WaitForExit(Patience.Milliseconds);
        if (!ended) game.Kill();
        Assert.Contains(message, await output + await errors);
        Assert.True(ended, "The window stayed open.");
        Assert.InRange(game.ExitCode, 1, 2);
    }

    [Theory]
    [InlineData("Map1 --variant 2")]
    [InlineData("Prefab/Bullet/Bullet_Common_Arrow")]
    public async Task Maps_and_templates_can_be_previewed_from_the_command_line(string what)
    {
        using VirtualDisplay display = new();
        using Process game = display.Start(WindowTests.ProgramPath(), $"--show {what} --picture /dev/null --frames 1");
        string output = await game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken) + await game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        game.WaitForExit();
        Assert.True(game.ExitCode == 0, output);
    }

    [Fact]
    public async Task Antialiasing_is_off_on_computers_with_few_cores_and_no_graphics_card()
    {
        // Check the log instead of a screenshot, because some virtual displays don't support antialiasing.
        const string Message = "Antialiasing is off";
        using VirtualDisplay display = new();
        Assert.Contains(Message, await Log(cores: 4));
        Assert.DoesNotContain(Message, await Log(cores: 5));

        async Task<string> Log(int cores)
        {
            using Process game = display.Start("env", $"DOTNET_PROCESSOR_COUNT={cores} \"{WindowTests.ProgramPath()}\" --frames 1 --picture /dev/null");
            return (await ReadLog(game)).Log;
        }
    }

    [Fact]
    public async Task The_terminal_only_shows_where_the_log_file_is()
    {
        using VirtualDisplay display = new();
        using Process game = display.Start(WindowTests.ProgramPath(), "--picture /dev/null --frames 30");
        Task<string> output = game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        (string[] terminal, string log) = await ReadLog(game);
        Assert.Empty(await output);
        // Ignore the warning about a missing sound card, and lines of the graphics driver, which don't start with a bracket.
        Assert.DoesNotContain(terminal, static line => line.StartsWith('[') && !line.StartsWith("[Warning] AUDIO"));
        Assert.Contains("[main]:The first screen shows", log);
        // A script prints this. The terminal doesn't show the output of scripts, but the log file must include it.
        Assert.Contains("[com]:LuaJIT", log);
    }

    /// <summary>Returns what a game prints to its terminal until it exits, and its log file.</summary>
    private static async Task<(string[] Terminal, string Log)> ReadLog(Process game)
    {
        const string Label = "Log file: ";
        string[] lines = (await game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken)).Split('\n');
        return (lines, File.ReadAllText(Assert.Single(lines, static line => line.StartsWith(Label))[Label.Length..]));
    }

    [Fact]
    public async Task Battles_use_TCP_with_a_warning_if_the_KCP_library_is_missing()
    {
        using RelayRun relay = new("--players 1");
        using ProgramCopy copy = new();
        File.Delete(copy.Folder + "/libkcp.so");
        var start = new ProcessStartInfo(copy.Program, $"--headless --join --server {relay.Address}") { RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = copy.Folder;
        using Process game = Process.Start(start)!;
        Task<string> errors = game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        relay.Line("the battle starts");
        game.Kill();
        string[] lines = (await errors).Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(2, lines.Length);
        Assert.StartsWith("[Warning] Battles will use TCP", lines[1]);
    }

    [Fact]
    public async Task An_error_in_a_shader_is_reported_with_its_file_name()
    {
        using ProgramCopy copy = new();
        File.AppendAllText(copy.Folder + "/Assets/Zorva/Shader/Role.shader", "}");
        using VirtualDisplay display = new();
        using Process game = display.Start(copy.Program, "--develop --picture /dev/null");
        string output = await game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        Assert.Contains("[Error] The shader Assets/Zorva/Shader/Role.shader doesn't compile", output);
        // Plain log lines go only to the log file.
        Assert.DoesNotContain("[Plain]", output);
    }
}
