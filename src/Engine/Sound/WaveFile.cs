/*
 * Turns WAV files of several sample formats into 16-bit PCM, and builds such files from scratch.
 * Decode walks through the chunks, remembers the format and hands the first sound data to Convert,
 * which checks the format and rewrites the samples. Make writes the header and Samples gives
 * access to the space behind it, for Convert as well as for synthesized sound. Files that can't be
 * converted end in a ContentException.
 */
using System;
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Zorva.Engine;

/// <summary>Reads the many variants of WAV files, and converts them to 16-bit PCM with a correct header, which every audio player supports.</summary>
internal static class WaveFile
{
    private const int HeaderLength = 44;
    private const int WholeNumbers = 1, Floats = 3, ExtensibleFormat = 0xFFFE;
    private const int MinRate = 1000, MaxRate = 192000;

    public static Func<EngineObject> Decode(AssetFile file)
    {
        ReadOnlySpan<byte> left = file.Bytes, format = default;
        if (left.Length < 12 || !left.StartsWith("RIFF"u8) || !left[8..].StartsWith("WAVE"u8)) throw Refuse(file, "not a WAV file");
        left = left[12..];
        while (left.Length >= 8)
        {
            // Limit the length: programs that write to a pipe don't know it in advance, and store a value that is too large.
            int length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(left[4..]), left.Length - 8);
            ReadOnlySpan<byte> part = left.Slice(8, length);
            if (left.StartsWith("fmt "u8)) format = part;
            if (left.StartsWith("data"u8))
            {
                // The format chunk must come before the data; otherwise the format is still empty
                // here and Convert refuses the file. The conversion runs right away, and only the
                // creation of the clip is left to the returned function.
                byte[] wave = Convert(file, format, part);
                return () => new AudioClip(".wav", wave);
            }
            // Chunks are aligned to even offsets.
            left = left[Math.Min(8 + length + length % 2, left.Length)..];
        }
        throw Refuse(file, "its sound data is missing");
    }

    /// <summary>Creates a silent 16-bit WAV file. Use <see cref="Samples"/> to fill it.</summary>
    public static byte[] Make(int rate, int channels, int samples)
    {
        // The number of samples counts all channels together, so one second of stereo at 44100 Hz
        // needs 88200.
        byte[] wave = new byte[HeaderLength + samples * 2];
        "RIFF"u8.CopyTo(wave);
        "WAVEfmt "u8.CopyTo(wave.AsSpan(8));
        "data"u8.CopyTo(wave.AsSpan(36));
        Write(4, wave.Length - 8);
        Write(16, 16);
        // Writes two 16-bit fields at once: the low half comes first in little-endian order.
        // Stereo gives the bytes 1, 0, 2, 0.
        Write(20, WholeNumbers | channels << 16);
        Write(24, rate);
        Write(28, rate * channels * 2);
        Write(32, channels * 2 | 16 << 16);
        Write(40, samples * 2);
        return wave;

        void Write(int place, int value) => BinaryPrimitives.WriteInt32LittleEndian(wave.AsSpan(place), value);
    }

    /// <summary>
    /// A view into the array, not a copy, so writing to it changes the file. It expects the header
    /// length that Make uses.
    /// </summary>
    public static Span<short> Samples(byte[] wave) => MemoryMarshal.Cast<byte, short>(wave.AsSpan(HeaderLength));

    private static byte[] Convert(AssetFile file, ReadOnlySpan<byte> format, ReadOnlySpan<byte> sound)
    {
        if (format.Length < 16) throw Refuse(file, "its format is missing");
        // The size is in bytes, rounded up: 12 bits take 2 bytes, 20 bits take 3.
        int kind = Word(format), channels = Word(format[2..]), rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]), size = (Word(format[14..]) + 7) / 8;
        // The extensible format stores the actual kind at the start of its sub-format field, at
        // offset 24.
        if (kind == ExtensibleFormat && format.Length >= 26) kind = Word(format[24..]);
        if (kind == WholeNumbers ? size is < 1 or > 8 : kind != Floats || size is not (4 or 8)) throw Refuse(file, "it is compressed");
        if (channels is not (1 or 2)) throw Refuse(file, $"it has {channels} channels");
        if (rate is < MinRate or > MaxRate) throw Refuse(file, $"it has a rate of {(uint)rate} Hz");
        // Drops an incomplete frame at the end: 11 bytes of 16-bit stereo give 2 frames, so 4
        // samples. The checks above rule out a division by zero.
        int count = sound.Length / (size * channels) * channels;
        if (count == 0) throw Refuse(file, "it contains no sound");

        byte[] wave = Make(rate, channels, count);
        Span<short> samples = Samples(wave);
        for (int i = 0; i < count; i++)
        {
            ReadOnlySpan<byte> sample = sound.Slice(i * size, size);
            // Samples of 8 bits are unsigned with silence at 128, so 0 becomes -32768 and 255
            // becomes 32512.
            samples[i] = kind == Floats ? Round(size == 4 ? BinaryPrimitives.ReadSingleLittleEndian(sample) : BinaryPrimitives.ReadDoubleLittleEndian(sample))
                : size == 1 ? (short)(sample[0] - 128 << 8)
                // Samples of more than 16 bits are reduced to their two most significant bytes.
                : BinaryPrimitives.ReadInt16LittleEndian(sample[^2..]);
        }
        return wave;
    }

    private static ushort Word(ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadUInt16LittleEndian(bytes);

    /// <summary>
    /// The clamp is needed even for valid input, as 1.0 gives 32768, one more than a short can
    /// hold.
    /// </summary>
    private static short Round(double sample) => (short)Math.Clamp(Math.Round(sample * 32768), short.MinValue, short.MaxValue);

    private static ContentException Refuse(AssetFile file, string reason) =>
        new(file.Path, 0, reason + ": export it as WAV with 16 bits (PCM) and 44100 Hz, in mono or stereo");
}
