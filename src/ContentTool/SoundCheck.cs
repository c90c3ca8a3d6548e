using System;
using System.IO;
using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Warns about sounds that are too loud or click. Skips .ogg and .mp3 files, because only the game can decode them.</summary>
internal static class SoundCheck
{
    /// <summary>The highest peak without a warning. Slightly above the recommended 0.6, because small differences can't be heard.</summary>
    private const float MaxPeak = 0.65f;

    /// <summary>The shortest attack and release in seconds without an audible click.</summary>
    private const float MinFade = 0.002f;

    public static void Run(string path, AudioClip sound, Func<string, ContentLine> parse)
    {
        float peak = PeakOf(sound.File);
        const string Reason = "or sounds are distorted when several play at once";
        if (!Path.GetExtension(path).Equals(".sound", StringComparison.OrdinalIgnoreCase))
        {
            if (peak > MaxPeak) EngineLog.Write(LogKind.Warning, $"{path}: the sound's peak is {peak:0.##} of the maximum: lower it to 0.6, {Reason}");
            return;
        }
        ContentLine file = parse(path);
        ContentLine[] voices = [.. SoundReader.VoicesOf(file)];
        if (peak > MaxPeak)
        {
            ContentLine loudest = voices.MaxBy(voice => PeakOf(SoundReader.Synthesize(file, [voice])))!;
            loudest.Warn($"the sound's peak is {peak:0.##} of the maximum: lower the volume of this voice, the loudest, until the peak is 0.6, {Reason}");
        }
        // Noise can start and end abruptly without a click.
        foreach (ContentLine voice in voices.Where(voice => !voice.Key.Equals("noise", StringComparison.OrdinalIgnoreCase)))
        {
            ShapeWords options = new(voice);
            if (options.Take("rise", 1)[0] < MinFade) voice.Warn("starts with a click: write rise 0.005");
            if (options.Take("fall", 1)[0] < MinFade) voice.Warn("ends with a click: write fall 0.02");
        }
    }

    private static float PeakOf(byte[] wave)
    {
        int peak = 0;
        foreach (short sample in WaveFile.Samples(wave)) peak = Math.Max(peak, Math.Abs((int)sample));
        return peak / (float)short.MaxValue;
    }
}
