using System;
using System.Diagnostics;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Xunit;

namespace Zorva.Tests;

/// <summary>What the real program lets a player hear: its sound card is a pipe.</summary>
[Trait("Tests", "programs")]
public sealed class SoundTests : IDisposable
{
    private readonly VirtualDisplay _display = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-sound-").FullName;
    private readonly Process _game;

    public SoundTests()
    {
        Process.Start("mkfifo", _folder + "/heard").WaitForExit();
        File.WriteAllText(_folder + "/card", $$"""pcm.!default { type file slave.pcm { type null } file "{{_folder}}/heard" format raw }""");
        _game = Start(WindowTests.ProgramPath());
    }

    public void Dispose()
    {
        _game.Kill();
        _game.Dispose();
        _display.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>A twentieth of a second, the shortest of all, and no music plays over it.</summary>
    [Fact]
    public void The_click_of_a_button_is_heard_and_a_sound_card_that_hangs_later_keeps_nobody_from_leaving()
    {
        using FileStream heard = new(_folder + "/heard", FileMode.Open, FileAccess.ReadWrite);
        Task listening = Task.Run(() => Listen(heard), TestContext.Current.CancellationToken);
        Patience.Until(() => listening.IsCompleted, () =>
        {
            // The button that chooses another role, as soon as it is there.
            _display.Do("mousemove 238 581 click 1");
            Thread.Sleep(500);
        }, () => "No click of the menu is heard.");
        // Nobody reads the pipe any more, so it is full at once.
        Quit();
    }

    /// <summary>As long as nobody reads the pipe, it can't be opened.</summary>
    [Fact]
    public void A_sound_card_that_does_not_answer_keeps_nobody_from_playing_or_leaving() => Quit();

    private void Quit() =>
        Patience.Until(() => _game.WaitForExit(1000), () => _display.Do("mousemove 238 653 click 1"), () => "The button \"Quit\" does nothing.");

    [Fact]
    public async Task A_recording_that_nobody_can_play_does_not_end_the_game()
    {
        _game.Kill();
        using ProgramCopy copy = new();
        string button = copy.Folder + "/Assets/Zorva/Resources/Audio/Button";
        File.Delete(button + ".sound");
        File.WriteAllText(button + ".mp3", "no music");
        File.WriteAllText(_folder + "/card", "pcm.!default { type null }");
        using Process game = Start(copy.Program, "--develop");
        Task<string> output = game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        // Another role, then the button "Quit".
        Patience.Until(() => game.WaitForExit(1000), () => _display.Do("mousemove 238 581 click 1 sleep 0.2 mousemove 238 653 click 1"), () => "The game goes on.");
        Assert.Equal(0, game.ExitCode);
        Assert.Contains("The sound \"Button\" can't be played", await output);
    }

    private Process Start(string program, string options = "") => _display.Start("env", $"PULSE_SERVER=none ALSA_CONFIG_PATH={_folder}/card \"{program}\" {options}");

    private static void Listen(FileStream heard)
    {
        // Some hundredths of a second, of which silence is zeros.
        var moment = new byte[16384];
        do
        {
            // The card takes sounds as fast as they are read here.
            Thread.Sleep(20);
            heard.ReadExactly(moment);
        } while (!moment.AsSpan().ContainsAnyExcept((byte)0));
    }
}
