/*
 * Builds a sound in memory by adding synthesized voices to one buffer of float samples. Add
 * renders a tone in short steps: it sets the pitch, filters and volume for a step, then runs every
 * sample through oscillator, low-pass and high-pass. Calls to Add sum up, so voices may overlap,
 * and ToWave finally turns the buffer into a 16-bit file.
 */
using System;

namespace Zorva.Engine;

/// <summary>Synthesizes voices and mixes them into a waveform.</summary>
internal sealed class SoundMix(float seconds)
{
    private const int Rate = 32000;

    // The interval in samples at which pitch, volume and filters are updated.
    private const int Step = 32;

    // At least one sample, as audio players reject empty files.
    private readonly float[] _samples = new float[Math.Max((int)MathF.Ceiling(seconds * Rate), 1)];
    /// <summary>
    /// The state of the noise generator, shared by all voices of this mix. It must never be 0, as
    /// the shifts and XORs would then return 0 forever.
    /// </summary>
    private uint _noise = 2463534242;

    /// <param name="pitch">The frequency in Hz at the start and at the end.</param>
    public void Add(Voice voice, float at, float length, (float From, float To) pitch)
    {
        // A tone that runs past the end of the buffer is cut off; one that starts after it adds
        // nothing.
        int start = (int)(at * Rate), count = Math.Min((int)(length * Rate), _samples.Length - start);
        // Limits the release to the time after the attack: with a length of 0.5, a rise of 0.1 and
        // an infinite fall, it lasts 0.4 seconds.
        float fall = MathF.Min(voice.Fall, length - voice.Rise), phase = 0;
        Filter low = new(), high = new();
        for (int first = 0; first < count; first += Step)
        {
            float time = (float)first / Rate, share = time / length;
            float wobble = 1 + voice.Shake[1] * MathF.Sin(time * voice.Shake[0] * MathF.Tau);
            float turn = Between(pitch.From, pitch.To, share) * wobble / Rate;
            low.Tune(Between(voice.Low[0], voice.Low[1], share));
            high.Tune(Between(voice.High[0], voice.High[1], share));
            float loudness = Loudness(voice.Rise, fall, length, time) * voice.Volume;
            // The volume moves linearly to its value at the start of the next step, which avoids
            // audible jumps.
            float change = (Loudness(voice.Rise, fall, length, time + (float)Step / Rate) * voice.Volume - loudness) / Step;
            int end = Math.Min(first + Step, count);
            for (int i = first; i < end; i++)
            {
                phase += turn;
                phase -= MathF.Floor(phase);
                float sample = low.Pass(Wave(voice.Kind, phase));
                // Subtracting the low-passed signal leaves the high frequencies. A high cutoff of
                // 0 subtracts nothing.
                _samples[start + i] += (sample - high.Pass(sample)) * loudness;
                loudness += change;
            }
        }
    }

    /// <summary>Returns the mixed sound as a mono WAV file.</summary>
    public byte[] ToWave()
    {
        byte[] file = WaveFile.Make(Rate, 1, _samples.Length);
        Span<short> samples = WaveFile.Samples(file);
        // Overlapping voices can add up to more than 1, which would overflow a short without the
        // clamp.
        for (int i = 0; i < samples.Length; i++) samples[i] = (short)(Math.Clamp(_samples[i], -1, 1) * short.MaxValue);
        return file;
    }

    private float Wave(VoiceKind kind, float phase)
    {
        switch (kind)
        {
            case VoiceKind.Sine: return MathF.Sin(phase * MathF.Tau);
            case VoiceKind.Triangle: return MathF.Abs(phase - 0.5f) * 4 - 1;
            case VoiceKind.Square: return phase < 0.5f ? 1 : -1;
            case VoiceKind.Saw: return phase * 2 - 1;
            default:
                _noise ^= _noise << 13;
                _noise ^= _noise >> 17;
                _noise ^= _noise << 5;
                return (int)_noise / (float)int.MaxValue;
        }
    }

    private static float Loudness(float rise, float fall, float length, float time)
    {
        float left = length - time;
        float share = left <= 0 ? 0 : left < fall ? left / fall : 1;
        // The attack is linear, the release quadratic: halfway through the release, the volume is
        // 0.25.
        return (time < rise ? time / rise : 1) * share * share;
    }

    // Interpolates frequencies exponentially, as human pitch perception is logarithmic.
    private static float Between(float from, float to, float share) => from == to || from <= 0 ? from : from * MathF.Pow(to / from, share);

    /// <summary>A low-pass filter.</summary>
    private struct Filter
    {
        private float _share, _first, _second;

        public void Tune(float hertz) => _share = 1 - MathF.Exp(-MathF.Tau * MathF.Max(hertz, 0) / Rate);

        public float Pass(float sample)
        {
            _first += (sample - _first) * _share;
            return _second += (_first - _second) * _share;
        }
    }
}
