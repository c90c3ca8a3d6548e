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
    private readonly WindowRun _run = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-sound-").FullName;

    public SoundTests()
    {
        using Process tool = Process.Start("mkfifo", _folder + "/sound");
        tool.WaitForExit();
    }

    public void Dispose()
    {
        _run.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void A_sound_after_a_click_is_audible()
    {
        using FileStream sound = new(_folder + "/sound", FileMode.Open, FileAccess.ReadWrite);
        Task listening = Task.Run(() => Listen(sound), TestContext.Current.CancellationToken);
        StartWithCard(Pipe);
        Assert.False(listening.IsCompleted, "Something was audible before the click.");
        _run.Display.Click(WindowRun.Console);
        _run.Program.WaitFor("the sound of a click", () => listening.IsCompleted);
        // Nothing reads the pipe any more. It soon fills up, and blocks like a sound card that hangs.
        Quit();
    }

    /// <summary>Nothing reads from the pipe that replaces the sound card, so opening it blocks.</summary>
    [Fact]
    public void The_game_starts_and_closes_even_if_the_sound_card_does_not_respond()
    {
        StartWithCard(Pipe);
        Quit();
    }

    [Fact]
    public void A_broken_sound_file_does_not_crash_the_game()
    {
        foreach (string file in Directory.GetFiles(_run.Content + "/Resources/Audio"))
        {
            File.Delete(file);
            File.WriteAllText(Path.ChangeExtension(file, ".mp3"), "no music");
        }
        StartWithCard("type null");
        _run.Display.Click(WindowRun.Console);
        _run.Program.WaitFor("an error message", () => _run.Program.Output.Contains("can't be played"));
        Quit();
    }

    private string Pipe => $$"""type file slave.pcm { type null } file "{{_folder}}/sound" format raw""";

    private void StartWithCard(string card)
    {
        File.WriteAllText(_folder + "/card", $"pcm.!default {{ {card} }}");
        _run.Start($"PULSE_SERVER=none ALSA_CONFIG_PATH={_folder}/card");
    }

    private void Quit()
    {
        _run.Display.Click(WindowRun.Quit);
        Assert.Equal(0, _run.Program.End());
    }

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
