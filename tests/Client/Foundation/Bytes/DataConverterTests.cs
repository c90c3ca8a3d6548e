/*
 * Tests reading and writing numbers at an offset in a byte array. The last argument selects the
 * byte order: true puts the highest byte first. Going past the end is logged and leaves the data
 * alone, while a negative offset throws.
 */
using System;
using Game;
using Xunit;

namespace Zorva.Tests;

public class DataConverterTests
{
    [Fact]
    public void Numbers_can_be_written_and_read_in_both_byte_orders()
    {
        var data = new byte[8];
        DataConverter.WriteInt(data, 0, 0x01020304, true);
        DataConverter.WriteInt(data, 4, 0x01020304, false);
        Assert.Equal([1, 2, 3, 4, 4, 3, 2, 1], data);
        Assert.Equal(0x01020304, DataConverter.ReadInt(data, 0, true));
        Assert.Equal(0x01020304u, DataConverter.ReadUInt(data, 4, false));

        DataConverter.WriteShort(data, 0, -2, true);
        Assert.Equal(-2, DataConverter.ReadShort(data, 0, true));
        // The bytes FF FE are -2 as a signed and 65534 as an unsigned number.
        Assert.Equal(0xFFFE, DataConverter.ReadUShort(data, 0, true));

        DataConverter.WriteLong(data, 0, -1, false);
        Assert.Equal(-1, DataConverter.ReadLong(data, 0, false));
        // With all bits set, both byte orders give the same value.
        Assert.Equal(ulong.MaxValue, DataConverter.ReadUlong(data, 0, true));
    }

    [Fact]
    public void Writing_beyond_the_end_of_a_buffer_is_logged_and_changes_nothing()
    {
        byte[] data = [9, 9, 9, 9];
        using var log = new LogLines();
        // Four bytes from offset 1 would end at 5, one past the end.
        DataConverter.WriteInt(data, 1, -1, true);
        // Adding 4 to this offset overflows to a negative number, which a simple end check would
        // let through.
        DataConverter.WriteInt(data, int.MaxValue, -1, true);
        // A failed read returns 0.
        Assert.Equal(0u, DataConverter.ReadUInt(data, 1, true));
        DataConverter.WriteBytes(data, 3, [1, 2]);
        // The target has room for five bytes, but the source has only four.
        DataConverter.ReadBytesTo(new byte[9], data, 0, 5);
        Assert.Equal([9, 9, 9, 9], data);
        Assert.Equal([
            "DataConverter.WriteInt: buf is too small!",
            "DataConverter.WriteInt: buf is too small!",
            "DataConverter.ReadUInt: buf is too small!",
            "DataConverter.WriteBytes: buf is too small!",
            "DataConverter.ReadBytesTo: src buf length is too small or dst buf length is less than 'nCount'!",
        ], log);
    }

    [Fact]
    public void Writing_before_the_start_of_a_buffer_throws_and_changes_nothing()
    {
        byte[] data = [9, 9, 9, 9];
        // ThrowsAny also accepts derived types such as ArgumentOutOfRangeException.
        Assert.ThrowsAny<ArgumentException>(() => DataConverter.WriteInt(data, -1, 0, true));
        Assert.Equal([9, 9, 9, 9], data);
    }
}
