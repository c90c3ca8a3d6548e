/*
 * Pins the wire format of the Lua profiler messages, which is that of protocol buffers. Expected
 * bytes are written as hex, and Hex and Bytes convert between the two forms. The tests cover exact
 * output, reading back, several messages in one stream, unknown fields and the exception for each
 * kind of damaged input.
 */
using System;
using System.IO;
using QVEngine.LuaProfiler;
using Xunit;

namespace Zorva.Tests;

public sealed class ProfilerMessageTests
{
    private static string Hex(byte[] bytes) => Convert.ToHexString(bytes);

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex);

    [Fact]
    public void Profiler_messages_have_the_bytes_that_external_tools_expect()
    {
        Assert.Equal("0800", Hex(LuaMemCount.SerializeToBytes(new())));
        // An int of -1 is sign-extended to 64 bits, so its varint takes ten bytes. Numeric fields
        // are written even when they are 0, whereas a snapshot without records yields no bytes.
        Assert.Equal("08FFFFFFFFFFFFFFFFFF01120161", Hex(LuaMemCtrlCmd.SerializeToBytes(new() { CmdType = -1, Params = ["a"] })));
        Assert.Equal("08001000", Hex(LuaSamplerRecord.SerializeToBytes(new())));
        Assert.Equal("", Hex(LuaMemSnapshot.SerializeToBytes(new())));

        LuaMemSnapshot snapshot = new();
        snapshot.AddRecord(new LuaMemRecord { ID = 300, RecType = 5, Info = "" });
        snapshot.GetRecord(300)!.AddParent(0, "星");
        snapshot.GetRecord(300)!.AddParent(7, null);
        // 0A 14 opens a record of 20 bytes. AC02 is the varint of 300 (0x2C + 2 * 128), and 1A00
        // is the empty Info, which is written. The second parent ends after 0807 because its null
        // Desc is left out, so null and "" remain distinct after reading.
        Assert.Equal("0A1408AC0210051A002207080012" + "03E6989F22020807", Hex(LuaMemSnapshot.SerializeToBytes(snapshot)));

        LuaMemRecord read = LuaMemSnapshot.Deserialize(LuaMemSnapshot.SerializeToBytes(snapshot)).Records![0];
        Assert.Equal(("", "星", null), (read.Info, read.GetParent(0)!.Desc, read.GetParent(7)!.Desc));
        Assert.Empty(LuaSamplerSanpShot.Deserialize([]).Records!);
        Assert.Throws<IndexOutOfRangeException>(() => read.AddParent(-1, ""));
    }

    [Fact]
    public void Several_profiler_messages_can_be_read_from_one_stream()
    {
        using MemoryStream stream = new();
        LuaMemCount.SerializeLengthDelimited(stream, new() { MemCount = 5 });
        // 200 characters push both the text length and the message length beyond 127, so each
        // needs a varint of two bytes.
        LuaMemCtrlCmd.SerializeLengthDelimited(stream, new() { CmdType = 1, Params = [new string('x', 200)] });
        stream.Position = 0;
        Assert.Equal(5, LuaMemCount.DeserializeLengthDelimited(stream).MemCount);
        Assert.Equal(200, LuaMemCtrlCmd.DeserializeLengthDelimited(stream).Params![0].Length);
    }

    /// <summary>
    /// The valid case surrounds 0801 (CmdType 1) with unknown fields 5, 18, 8 and 7, stored as
    /// varints, four fixed bytes and a length-prefixed text, which the reader must skip. The others
    /// are a field id of 0, a text of 5 bytes with only 1 present, a varint cut off after FF, and
    /// one that is too long.
    /// </summary>
    [Theory]
    [InlineData("2805080190010245000000003A0161", null, null)]
    [InlineData("080100", typeof(ProtocolBufferException), "Invalid field id: 0, something went wrong in the stream")]
    [InlineData("120541", typeof(EndOfStreamException), null)]
    [InlineData("08FF", typeof(EndOfStreamException), null)]
    [InlineData("0801FFFFFFFFFFFFFFFFFFFFFF01", typeof(ProtocolBufferException), "The number is too long")]
    public void Profiler_messages_may_have_unknown_fields_but_no_malformed_data(string hex, Type? error, string? text)
    {
        LuaMemCtrlCmd command = new();
        Exception? thrown = Record.Exception(() => LuaMemCtrlCmd.Deserialize(Bytes(hex), command));
        Assert.Equal(error, thrown?.GetType());
        if (text != null) Assert.Equal(text, thrown!.Message);
        if (error == null) Assert.Equal(1, command.CmdType);
    }

    [Fact]
    public void A_profiler_message_with_a_wrong_declared_length_is_rejected()
    {
        // The record declares a length of 3 bytes, but its text field takes up 4.
        Assert.Equal("Read past max limit", Assert.Throws<ProtocolBufferException>(() => LuaMemSnapshot.Deserialize(Bytes("0A031A0261620800"))).Message);
        // The declared 2 bytes end inside the varint 8001. On the next line, 5 bytes are declared
        // but only 2 follow, so the stream ends first and the exception differs.
        Assert.Equal("Read past max limit", Assert.Throws<ProtocolBufferException>(() => LuaMemCount.DeserializeLengthDelimited(new MemoryStream(Bytes("02088001")))).Message);
        Assert.Throws<EndOfStreamException>(() => LuaMemCount.DeserializeLengthDelimited(new MemoryStream(Bytes("050801"))));
    }
}
