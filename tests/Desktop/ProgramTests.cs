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
    public async Task What_it_cannot_do_it_tells_and_ends(string arguments, string display, string message)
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
    public async Task All_maps_and_templates_can_be_shown(string what)
    {
        using VirtualDisplay display = new();
        using Process game = display.Start(WindowTests.ProgramPath(), $"--show {what} --picture /dev/null --frames 1");
        string output = await game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken) + await game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        game.WaitForExit();
        Assert.True(game.ExitCode == 0, output);
    }

    [Fact]
    public void Few_cores_without_a_graphics_card_draw_no_smooth_edges()
    {
        using VirtualDisplay display = new();
        // Smooth edges make a larger file.
        Assert.True(SizeOfPicture(cores: 4) < SizeOfPicture(cores: 5));

        long SizeOfPicture(int cores)
        {
            string picture = Path.GetTempFileName();
            using Process game = display.Start("env", $"DOTNET_PROCESSOR_COUNT={cores} \"{WindowTests.ProgramPath()}\" --show Prefab/Bullet/Bullet_Common_Arrow --time 0 --frames 2 --picture {picture}");
            game.WaitForExit();
            Assert.Equal(0, game.ExitCode);
            long size = new FileInfo(picture).Length;
            File.Delete(picture);
            return size;
        }
    }

    [Fact]
    public async Task A_players_terminal_tells_where_the_log_is_which_has_all_the_rest()
    {
        using VirtualDisplay display = new();
        using Process game = display.Start(WindowTests.ProgramPath(), "--picture /dev/null --frames 30");
        Task<string> output = game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        string errors = await game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        Assert.Empty(await output);

        // A machine may have no sound card, which is worth a warning.
        string line = Assert.Single(errors.Split('\n', StringSplitOptions.RemoveEmptyEntries), line => !line.StartsWith("[Warning] AUDIO"));
        string log = File.ReadAllText(line["The log: ".Length..]);
        Assert.Contains("[main]:The first screen shows", log);
        // Comes from the scripts, which write to the console only.
        Assert.Contains("[com]:LuaJIT", log);
    }

    [Fact]
    public async Task Without_KCP_friends_fight_over_TCP_and_hear_what_would_bring_UDP()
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
    public async Task A_mistake_in_a_shader_is_told_with_its_file()
    {
        using ProgramCopy copy = new();
        File.AppendAllText(copy.Folder + "/Assets/Zorva/Shader/Role.shader", "}");
        using VirtualDisplay display = new();
        using Process game = display.Start(copy.Program, "--develop --picture /dev/null");
        string output = await game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        Assert.Contains("[Error] The shader Assets/Zorva/Shader/Role.shader doesn't compile", output);
        // The log has what isn't for whoever changes something.
        Assert.DoesNotContain("[Plain]", output);
    }
}
