using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

/// <summary>
/// Reads ".sound" files, which describe synthesized sounds. Each line is a voice: its waveform ("sine", "triangle", "square", "saw" or
/// "noise"), its length in seconds, and options: "at" (start time), "pitch" (Hz, from and to), "volume", "rise" (attack) and "fall"
/// (release) in seconds, "low" and "high" (filters in Hz), "shake" (vibrato: rate and depth).
/// <code>
/// triangle 0.5 pitch 440 220 volume 0.14
/// </code>
/// A voice can also play a melody. It then has no length of its own: the notes are listed below it, and "beat" sets their length in
/// seconds. "-" prolongs the previous note, and "." is a rest:
/// <code>
/// beat 0.3
/// square volume 0.1
///   C4 E4 - .
/// </code>
/// </summary>
internal static class SoundReader
{
    private const string Scale = "C D EF G A B";
    private const float A4 = 440;
    private const int NumberOfA4 = 57, Octave = 12;

    private readonly record struct Tone(Voice Voice, float At, float Length, (float From, float To) Pitch);

    // Synthesizes the sound here, on the decoding thread, so that the main thread doesn't stall.
    public static Func<EngineObject> Decode(AssetFile file)
    {
        ContentLine lines = file.Parse();
        byte[] wave = Synthesize(lines, VoicesOf(lines));
        return () => new AudioClip(".wav", wave);
    }

    /// <summary>Returns the lines of a sound file that define voices.</summary>
    public static IEnumerable<ContentLine> VoicesOf(ContentLine file) => file.Below.Where(line => line.Key != "beat");

    /// <summary>Synthesizes some of a sound file's voices. Returns them as a WAV file.</summary>
    public static byte[] Synthesize(ContentLine file, IEnumerable<ContentLine> voices)
    {
        float beat = file.Find("beat") is { } line ? new ShapeWords(line).Sizes(1, "the seconds of a note")[0] : 0;
        List<Tone> tones = [];
        float length = 0;
        foreach (ContentLine voice in voices) length = MathF.Max(length, Read(voice, beat, tones));
        SoundMix mix = new(length);
        foreach (Tone tone in tones) mix.Add(tone.Voice, tone.At, tone.Length, tone.Pitch);
        return mix.ToWave();
    }

    /// <summary>Adds the tones of a voice to the list. Returns the time in seconds at which the last tone ends.</summary>
    private static float Read(ContentLine line, float beat, List<Tone> tones)
    {
        if (!Enum.TryParse(line.Key, ignoreCase: true, out VoiceKind kind)) throw line.Error($"unknown waveform \"{line.Key}\": use sine, triangle, square, saw or noise");
        ShapeWords words = new(line);
        float at = words.Take("at", 0)[0];
        float[] pitch = words.Take("pitch", A4, A4);
        Voice voice = new(kind, words.Take("volume", 0.5f)[0], words.Take("rise", 0.005f)[0], words.Take("fall", float.PositiveInfinity)[0],
            words.Take("low", 20000, 20000), words.Take("high", 0, 0), words.Take("shake", 0, 0));
        words.CheckAllTaken();
        if (line.Below.Count == 0)
        {
            float length = words.Sizes(1, "its length in seconds")[0];
            if (!(length > 0 && at >= 0)) throw line.Error("the length must be above 0, and \"at\" must be 0 or more");
            tones.Add(new(voice, at, length, (pitch[0], pitch[1])));
            return at + length;
        }
        words.Sizes(0, "no length if there are notes below it");
        if (!(beat > 0)) throw line.Error("notes need a line \"beat SECONDS\" at the top of the file");
        return ReadNotes(line, beat, voice, at, tones);
    }

    private static float ReadNotes(ContentLine line, float beat, Voice voice, float at, List<Tone> tones)
    {
        bool sounds = false;
        foreach (ContentLine row in line.Below)
        {
            foreach (string note in $"{row.Key} {row.Value}".Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (note == "-" && sounds) tones[^1] = tones[^1] with { Length = tones[^1].Length + beat };
                else if (sounds = note is not ("." or "-"))
                {
                    float pitch = Pitch(row, note);
                    tones.Add(new(voice, at, beat, (pitch, pitch)));
                }
                at += beat;
            }
        }
        return at;
    }

    private static float Pitch(ContentLine line, string note)
    {
        int step = Scale.IndexOf(note[0]);
        bool sharp = note.Length == 3 && note[1] == '#';
        if (step < 0 || note.Length != (sharp ? 3 : 2) || !char.IsAsciiDigit(note[^1])) throw line.Error($"invalid note \"{note}\": write C4 or F#3, \"-\" to hold the last note, or \".\" for silence");
        int number = (note[^1] - '0') * Octave + step + (sharp ? 1 : 0);
        return A4 * MathF.Pow(2, (number - NumberOfA4) / (float)Octave);
    }
}
