/*
 * Starts the built desktop program as a separate process and judges it by its exit code, its
 * terminal output and its log file. Tests that change or delete files work on a ProgramCopy, while
 * the others run the original program. The display or relay is created before the ProgramRun that
 * uses it, and since disposal runs in reverse order, the program is killed before its display
 * closes or its copied folder is deleted. Join, which starts a game without a window, is shared
 * with the tests of online battles.
 */
using System.IO;
using System.Linq;
using Xunit;

namespace Zorva.Tests;

[Trait("Tests", "programs")]
public sealed partial class ProgramTests
{
    [Theory]
    [InlineData("--scene Nowhere", "", "There is no scene named \"Nowhere\"")]
    [InlineData("--picture /dev/null/picture.png --frames 1", "", "The screenshot can't be saved")]
    [InlineData("--headless", "", "--headless only works together with --join")]
    [InlineData("--headless --join --server a..b", "", "\"a..b\"")]
    [InlineData("", "-extension GLX", "The game needs OpenGL 3.3")]
    public void The_program_exits_with_an_explanation_if_an_option_or_the_display_is_unusable(string arguments, string display, string message)
    {
        using VirtualDisplay virtualDisplay = new(display);
        using ProgramRun game = new(virtualDisplay.Start(ProgramCopy.Original, "--develop " + arguments));
        // Only 1 and 2 count as a deliberate exit. Zero would mean that the problem went
        // unnoticed, and a crash by a signal gives a higher code, such as 134 for an abort.
        Assert.InRange(game.End(), 1, 2);
        Assert.Contains(message, game.Output + game.Errors);
    }

    /// <summary>
    /// The text is inserted into the command line without quotes, so "Map1 --variant 2" becomes a
    /// name followed by a separate option.
    /// </summary>
    [Theory]
    [InlineData("Map1 --variant 2")]
    [InlineData("Prefab/Bullet/Bullet_Common_Orb")]
    public void Maps_and_templates_can_be_previewed_from_the_command_line(string what)
    {
        using ProgramCopy copy = new();
        using VirtualDisplay display = new();
        using ProgramRun game = new(display.Start(copy.Program, $"--show {what} --picture /dev/null --frames 1"));
        Assert.True(game.End() == 0, game.Output + game.Errors);
    }

    [Fact]
    public void Outside_the_project_the_game_starts_if_its_content_was_published_with_it()
    {
        using ProgramCopy copy = new();
        // Without any content, the first start must explain the problem. The second start uses the
        // same copy after only StreamingAssets has been put back, and must get as far as opening a
        // log file.
        Directory.Delete(copy.Folder + "/Assets", recursive: true);
        using VirtualDisplay display = new();
        Assert.Contains("Start the game in the project's folder", Start());
        FolderCopy.Make(TestGame.Project + "/Assets/StreamingAssets", copy.Folder + "/Assets/StreamingAssets");
        Assert.Contains("Log file: ", Start());

        string Start()
        {
            using ProgramRun game = new(display.Start("env", $"--chdir=/ \"{copy.Program}\" --frames 1 --picture /dev/null"));
            // Waiting for the end also collects the remaining output, so the errors must be read
            // after it. The exit code is ignored, since only the message tells the two starts
            // apart.
            game.End();
            return game.Errors;
        }
    }

    [Fact]
    public void Antialiasing_is_off_on_computers_with_few_cores_and_no_graphics_card()
    {
        // Check the log instead of a screenshot, because some virtual displays don't support antialiasing.
        const string Message = "Antialiasing is off";
        // Four and five cores are the two sides of the limit. The environment variable makes .NET
        // report that number, whatever the computer has.
        Assert.Contains(Message, Log(cores: 4));
        Assert.DoesNotContain(Message, Log(cores: 5));

        static string Log(int cores)
        {
            // Each display has its own folder for the log files. Two programs that start in the same second would use the same file.
            using VirtualDisplay display = new();
            using ProgramRun game = new(display.Start("env", $"DOTNET_PROCESSOR_COUNT={cores} \"{ProgramCopy.Original}\" --frames 1 --picture /dev/null"));
            game.End();
            return game.ReadLog();
        }
    }

    [Fact]
    public void The_terminal_only_shows_where_the_log_file_is()
    {
        using VirtualDisplay display = new();
        using ProgramRun game = new(display.Start(ProgramCopy.Original, "--picture /dev/null --frames 30"));
        game.End();
        // Standard output must be empty, because the path of the log file goes to the error
        // output. ReadLog takes the path from there, so the checks of the log below also fail if
        // the path isn't printed.
        Assert.Empty(game.Output);
        // Ignore the warning about a missing sound card, and lines of the graphics driver, which don't start with a bracket.
        Assert.DoesNotContain(game.Errors.Split('\n'), static line => line.StartsWith('[') && !line.StartsWith("[Warning] AUDIO"));
        string log = game.ReadLog();
        Assert.Contains("[main]:The first screen shows", log);
        // A script prints this. The terminal doesn't show the output of scripts, but the log file must include it.
        Assert.Contains("[com]:LuaJIT", log);
    }

    [Fact]
    public void Battles_use_TCP_with_a_warning_if_the_KCP_library_is_missing()
    {
        using RelayRun relay = new("--players 1");
        using ProgramCopy copy = new();
        // Join gets no kind of connection here, so the game chooses one itself and has to cope
        // with the missing library.
        File.Delete(copy.Folder + "/libkcp.so");
        using ProgramRun game = Join(relay, copy, "Ann");
        game.WaitFor("a warning", () => game.Output.Split('\n').Any(static line => line.StartsWith("[Warning]") && line.Contains("TCP")));
        // The warning alone isn't enough: the battle must also start. One player suffices for
        // that, because the relay was started with "--players 1".
        relay.Line("the battle starts");
    }

    [Fact]
    public void An_error_in_a_shader_is_reported_with_its_file_name()
    {
        using ProgramCopy copy = new();
        // The surplus brace makes the shader invalid without changing the code before it.
        // Previewing a role then makes the program compile it.
        File.AppendAllText(copy.Folder + "/Assets/Zorva/Shader/Role.shader", "}");
        using VirtualDisplay display = new();
        using ProgramRun game = new(display.Start(copy.Program, "--show Prefab/Character/Mage --picture /dev/null --frames 1"));
        game.End();
        Assert.Contains("[Error] The shader Assets/Zorva/Shader/Role.shader doesn't compile", game.Output);
        // Plain log lines go only to the log file.
        Assert.DoesNotContain("[Plain]", game.Output);
    }
}
