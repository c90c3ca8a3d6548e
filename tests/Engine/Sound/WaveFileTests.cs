using System;
using System.IO;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class WaveFileTests
{
    private const short WholeNumbers = 1, Floats = 3, Compressed = 7, ToldFurtherOn = -2;

    /// <summary>As programs write it into a pipe, whose end they don't know.</summary>
    private static byte[] Write(string sound, short kind = WholeNumbers, short bits = 16, short channels = 1, int rate = 8000)
    {
        using MemoryStream file = new();
        using BinaryWriter writer = new(file);
        writer.Write("RIFF"u8);
        writer.Write(-1);
        writer.Write("WAVELIST"u8);
        writer.Write(3);
        writer.Write("odd\0fmt "u8);
        writer.Write(26);
        writer.Write(bits == 24 ? ToldFurtherOn : kind);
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

    [Theory]
    [InlineData(WholeNumbers, 8, "C000")]
    [InlineData(WholeNumbers, 16, "00400080")]
    [InlineData(WholeNumbers, 24, "FF0040" + "000080")]
    [InlineData(WholeNumbers, 32, "FFFF0040" + "00000080")]
    [InlineData(Floats, 32, "0000003F" + "0000C0BF")]
    [InlineData(Floats, 64, "000000000000E03F" + "000000000000F8BF")]
    public void Numbers_of_any_size_are_heard_as_far_as_they_were_written(short kind, short bits, string sound)
    {
        // The last one is cut off.
        byte[] wave = Read(Write(sound + (bits > 8 ? "12" : ""), kind, bits));
        Assert.Equal([16384, -32768], WaveFile.Samples(wave).ToArray());
        Assert.Equal(wave, Read(wave));
    }

    [Fact]
    public void What_players_could_not_hear_is_refused()
    {
        byte[] whole = Write("00400080");
        (byte[] File, string Told)[] mistakes =
        [
            ([], "doesn't begin as a WAV file"),
            (whole[..50], "ends before its sound begins"),
            (Write(""), "holds no sound"),
            (Write("0040", channels: 2), "holds no sound"),
            (Write("0040", Compressed, 8), "is compressed"),
            (Write("0040", channels: 6), "has 6 channels"),
            (Write("0040", channels: 0), "has 0 channels"),
            (Write("0040", rate: 1), "has a rate of 1 Hz"),
            (Write("0040", bits: 0), "is compressed"),
        ];
        Assert.All(mistakes, mistake => Assert.StartsWith($"Horn.wav: it {mistake.Told}: export it as WAV", Assert.Throws<ContentException>(() => Read(mistake.File)).Message));
    }
}
