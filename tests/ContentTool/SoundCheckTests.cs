/*
 * Builds a temporary project with one synthesized sound, and optionally a recording, and compares
 * the warnings about loudness and clicks. Check does all of this and returns the logged lines
 * without their folder.
 */
using System.IO;
using System.Linq;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class SoundCheckTests
{
    private const string Reason = "or sounds are distorted when several play at once";

    private static string[] Check(string sound, short? recordedPeak = null)
    {
        using ContentFolder content = new(("Resources/Version/Release_Android_ResVersion.txt", "1.0.0"), ("Resources/Audio/Horn.sound", sound));
        if (recordedPeak is { } peak)
        {
            byte[] wave = WaveFile.Make(32000, 1, 2);
            WaveFile.Samples(wave)[1] = peak;
            File.WriteAllBytes(content.Root + "/Assets/Zorva/Resources/Audio/Drum.wav", wave);
        }
        // Clears what another test may have left in this static property.
        Resources.Source = null;
        using LogLines log = new();
        // The build has to succeed even when it warns.
        Assert.True(new ContentBuild(content.Root, "").Run(packs: false));
        return [.. log.Select(line => line.Replace("Assets/Zorva/Resources/Audio/", ""))];
    }

    /// <summary>
    /// In the last case, noise may start and end abruptly, and the sine's 0.002 and 0.01 suffice,
    /// although the suggested values are higher.
    /// </summary>
    [Theory]
    // The noise has a higher volume than the square wave, but its filter makes it quieter.
    [InlineData("# A horn.\nnoise 0.3 low 100 volume 0.8\nsquare 0.3 volume 0.7\nsine 0.3 volume 0.1", "Horn.sound:3: square: the sound's peak is 0.84 of the maximum: lower the volume of this voice, the loudest, until the peak is 0.6, " + Reason)]
    [InlineData("beat 0.1\nsine volume 0.2\n  A4 A4\ntriangle rise 0 volume 0.2\n  A4 A4", "Horn.sound:4: triangle: starts with a click: write rise 0.005")]
    [InlineData("sine 0.3 fall 0 volume 0.2", "Horn.sound:1: sine: ends with a click: write fall 0.02")]
    [InlineData("noise 0.3 rise 0 fall 0 volume 0.5\nsine 0.3 rise 0.002 fall 0.01 volume 0.1", null)]
    public void Sounds_that_are_too_loud_or_click_cause_a_warning(string sound, string? warning) =>
        Assert.Equal(warning == null ? [] : [warning], Check(sound));

    [Fact]
    public void Recordings_that_are_too_loud_cause_a_warning()
    {
        // The lowest sample, -32768, has no positive counterpart in a short, yet has to count as
        // the full peak, 1. Below, 19000 / 32768 is 0.58, just under the limit of 0.6.
        Assert.Equal(["Drum.wav: the sound's peak is 1 of the maximum: lower it to 0.6, " + Reason], Check("", short.MinValue));
        Assert.Empty(Check("", 19000));
    }
}
