/*
 * Builds small WAV files in memory and checks that the decoder turns playable ones into 16-bit
 * samples and rejects the others with a reason. Write() produces the bytes, with awkward but
 * readable chunks, and Read() passes them through the decoder as if they came from an asset called
 * Horn.wav. The tests vary the sample format or damage the file.
 */
using System;
using System.IO;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class WaveFileTests
{
    private const short Pcm = 1, Floats = 3, Compressed = 7, Extensible = -2;

    /// <summary>Creates a WAV file without valid lengths. Programs that write to a pipe can't fill them in afterwards.</summary>
    private static byte[] Write(string sound, short kind = Pcm, short bits = 16, short channels = 1, int rate = 8000)
    {
        using MemoryStream file = new();
        using BinaryWriter writer = new(file);
        writer.Write("RIFF"u8);
        writer.Write(-1);
        writer.Write("WAVELIST"u8);
        // The chunk is three bytes long, so a zero byte pads it to an even length. A reader that
        // doesn't skip this byte misses the "fmt " chunk after it.
        writer.Write(3);
        writer.Write("odd\0fmt "u8);
        // 16 bytes of basic fields, 8 bytes of zeros and the 2 bytes of the kind make 26. In the
        // extensible format, the real kind is read from that last place.
        writer.Write(26);
        writer.Write(bits == 24 ? Extensible : kind);
        writer.Write(channels);
        writer.Write(rate);
        writer.Write(rate * channels * bits / 8);
        writer.Write((short)(channels * bits / 8));
        writer.Write(bits);
        writer.Write(0L);
        writer.Write(kind);
        writer.Write("data"u8);
        writer.Write(int.MaxValue);
        writer.Write(Convert.FromHexString(sound));
        return file.ToArray();
    }

    private static byte[] Read(byte[] file) => ((AudioClip)WaveFile.Decode(new AssetFile("Horn.wav", () => file, null!))()).File;

    /// <summary>
    /// Each row encodes a half and then a value at or below the negative limit. For example, 8-bit
    /// samples are unsigned, so C0 is (192 - 128) * 256 = 16384. The floating-point rows hold 0.5
    /// and -1.5, and the latter must be clamped to -32768. In the 24-bit and 32-bit rows, the low
    /// bytes are dropped.
    /// </summary>
    [Theory]
    [InlineData(Pcm, 8, "C000")]
    [InlineData(Pcm, 16, "00400080")]
    [InlineData(Pcm, 24, "FF0040" + "000080")]
    [InlineData(Pcm, 32, "FFFF0040" + "00000080")]
    [InlineData(Floats, 32, "0000003F" + "0000C0BF")]
    [InlineData(Floats, 64, "000000000000E03F" + "000000000000F8BF")]
    public void WAV_files_with_any_sample_size_can_be_played_even_if_they_are_cut_off(short kind, short bits, string sound)
    {
        // The extra byte, 0x12, is the start of a sample that was cut off.
        byte[] wave = Read(Write(sound + (bits > 8 ? "12" : ""), kind, bits));
        Assert.Equal([16384, -32768], WaveFile.Samples(wave).ToArray());
        // Decoded output is itself a valid WAV file, and decoding it again must not change a byte.
        Assert.Equal(wave, Read(wave));
    }

    [Fact]
    public void Unplayable_WAV_files_are_rejected_with_the_reason()
    {
        // Cutting this file after 50 bytes leaves the basic format fields, which end at byte 48,
        // but no data chunk. With two channels, "0040" is half a frame and therefore counts as no
        // sound.
        byte[] whole = Write("00400080");
        (byte[] File, string Problem)[] mistakes =
        [
            ([], "not a WAV file"),
            (whole[..50], "its sound data is missing"),
            (Write(""), "it contains no sound"),
            (Write("0040", channels: 2), "it contains no sound"),
            (Write("0040", Compressed, 8), "it is compressed"),
            (Write("0040", channels: 6), "it has 6 channels"),
            (Write("0040", channels: 0), "it has 0 channels"),
            (Write("0040", rate: 1), "it has a rate of 1 Hz"),
            (Write("0040", bits: 0), "it is compressed"),
        ];
        Assert.All(mistakes, mistake => Assert.StartsWith($"Horn.wav: {mistake.Problem}: export it as WAV", Assert.Throws<ContentException>(() => Read(mistake.File)).Message));
    }
}
