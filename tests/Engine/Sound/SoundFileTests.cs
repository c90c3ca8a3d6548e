/*
 * Turns short sound descriptions into samples and checks their length, pitch and loudness, and the
 * messages logged for mistakes. Samples() does the work for the tests: it puts the text into a
 * content folder, loads it as a clip and unpacks the wave data. Periods() then measures pitch by
 * counting waves in a stretch of time.
 */
using System;
using System.Linq;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class SoundFileTests
{
    private const int Rate = 32000, Header = 44;

    /// <summary>
    /// A clip that fails to load becomes an empty file, and Math.Max keeps the count at zero
    /// instead of negative, so errors show up as an empty array.
    /// </summary>
    private static short[] Samples(string text)
    {
        using EngineLoop loop = new(new NullBackend(), new EngineOptions());
        using ContentFolder content = new(("Audio/Tone.sound", text));
        byte[] wave = Resources.Load<AudioClip>("Audio/Tone")?.File ?? [];
        return [.. Enumerable.Range(0, Math.Max(0, wave.Length - Header) / 2).Select(i => BitConverter.ToInt16(wave, Header + 2 * i))];
    }

    /// <summary>Counts the waveform's periods between two times in seconds.</summary>
    private static int Periods(short[] samples, float from, float to) =>
        Enumerable.Range((int)(from * Rate), (int)((to - from) * Rate) - 1).Count(i => samples[i] < 0 && samples[i + 1] >= 0);

    [Fact]
    public void A_tune_sustains_its_notes_and_is_silent_during_rests()
    {
        short[] tune = Samples("""
            beat 0.1
            sine fall 0.01
              A4 - . A5
            """);
        Assert.Equal(0.4f, tune.Length / (float)Rate, 0.001);
        // A4 is 440 Hz and "-" holds it for a second beat, so 0.2 s contain 88 periods. A5 has
        // twice the pitch but lasts one beat, which gives 88 again.
        Assert.InRange(Periods(tune, 0, 0.2f), 87, 89);
        Assert.Equal(0, tune[(int)(0.25f * Rate)]);
        Assert.InRange(Periods(tune, 0.3f, 0.4f), 87, 89);
    }

    [Fact]
    public void A_voice_can_start_with_a_delay_and_glide_to_another_pitch()
    {
        short[] glide = Samples("sine 0.4 at 0.1 pitch 200 800 rise 0.1 volume 1");
        // The delay of 0.1 s is added to the length of 0.4 s. Sample 1000 is at about 0.03 s,
        // still within the delay.
        Assert.Equal((0.5f, 0), (glide.Length / (float)Rate, glide[1000]));
        Assert.True(Periods(glide, 0.4f, 0.5f) > 2 * Periods(glide, 0.1f, 0.2f));
        Assert.True(glide[(int)(0.18f * Rate)..(int)(0.25f * Rate)].Max() > 5 * glide[(int)(0.45f * Rate)..].Max());
    }

    /// <summary>
    /// One zero sample tells a valid but silent file from a failed load, which gives no samples.
    /// </summary>
    [Fact]
    public void A_sound_file_without_voices_is_silent() => Assert.Equal([0], Samples("# sine 0.3"));

    [Theory]
    [InlineData("flute 0.3", "unknown waveform \"flute\"")]
    [InlineData("sine", "length in seconds")]
    [InlineData("sine 0.3 pich 200", "unknown option \"pich\"")]
    [InlineData("sine\n  A4 B4", "beat")]
    [InlineData("beat 0.1\nsine\n  A4 H4", "invalid note \"H4\"")]
    public void Errors_in_a_sound_file_are_reported(string text, string message)
    {
        using LogLines log = new();
        Assert.Empty(Samples(text));
        Assert.Contains(log, line => line.Contains(message, StringComparison.Ordinal));
    }
}
