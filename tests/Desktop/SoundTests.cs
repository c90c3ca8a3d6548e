using System;
using System.Diagnostics;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Xunit;

namespace Zorva.Tests;

/// <summary>Runs the real program with a pipe as its sound card, to check what the player hears.</summary>
[Trait("Tests", "programs")]
public sealed class SoundTests : IDisposable
{
    private readonly VirtualDisplay _display = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-sound-").FullName;
    private readonly Process _game;

    public SoundTests()
    {
        Process.Start("mkfifo", _folder + "/sound").WaitForExit();
        File.WriteAllText(_folder + "/card", $$"""pcm.!default { type file slave.pcm { type null } file "{{_folder}}/sound" format raw }""");
        _game = Start(WindowTests.ProgramPath());
    }

    public void Dispose()
    {
        _game.Kill();
        _game.Dispose();
        _display.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The click is the game's shortest sound. The menu has no music, so nothing else can be heard.</summary>
    [Fact]
    public void Clicking_a_button_makes_a_sound()
    {
        using FileStream sound = new(_folder + "/sound", FileMode.Open, FileAccess.ReadWrite);
        Task listening = Task.Run(() => Listen(sound), TestContext.Current.CancellationToken);
        Patience.Until(() => listening.IsCompleted, () =>
        {
            // Once the menu is open, this clicks the button that selects another role.
            _display.Do("mousemove 238 581 click 1");
            Thread.Sleep(500);
        }, () => "No button click was audible.");
        // Nothing reads the pipe any more. It soon fills up, and blocks like a sound card that hangs.
        Quit();
    }

    /// <summary>Nothing reads from the pipe that replaces the sound card, so opening it blocks.</summary>
    [Fact]
    public void The_game_starts_and_closes_even_if_the_sound_card_does_not_respond() => Quit();

    private void Quit() =>
        Patience.Until(() => _game.WaitForExit(1000), () => _display.Do("mousemove 238 653 click 1"), () => "The button \"Quit\" does nothing.");

    [Fact]
    public async Task A_broken_sound_file_does_not_crash_the_game()
    {
        _game.Kill();
        using ProgramCopy copy = new();
        string button = copy.Folder + "/Assets/Zorva/Resources/Audio/Button";
        File.Delete(button + ".sound");
        File.WriteAllText(button + ".mp3", "no music");
        File.WriteAllText(_folder + "/card", "pcm.!default { type null }");
        using Process game = Start(copy.Program, "--develop");
        Task<string> output = game.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        // Clicks the button that selects another role, then "Quit".
        Patience.Until(() => game.WaitForExit(1000), () => _display.Do("mousemove 238 581 click 1 sleep 0.2 mousemove 238 653 click 1"), () => "The game didn't close.");
        Assert.Equal(0, game.ExitCode);
        Assert.Contains("The sound \"Button\" can't be played", await output);
    }

    private Process Start(string program, string options = "") => _display.Start("env", $"PULSE_SERVER=none ALSA_CONFIG_PATH={_folder}/card \"{program}\" {options}");

    private static void Listen(FileStream sound)
    {
        // Less than 0.1 seconds of audio. Silence is all zeros.
        var samples = new byte[16384];
        do
        {
            // The pause limits the playback speed: the program writes audio as fast as this loop reads it.
            Thread.Sleep(20);
            sound.ReadExactly(samples);
        } while (!samples.AsSpan().ContainsAnyExcept((byte)0));
    }
}
