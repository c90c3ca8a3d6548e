/*
 * Checks how a packet is turned into bytes and back, which damage is detected and logged, and how
 * packets return to their pool. Sent builds a packet with known header values, and the tests cut
 * its bytes from FinalBuf, then alter them or feed them to ConvertBufToPacket. The log limit for
 * damaged packets is static state shared with other tests, so BeginMinute must run before a test
 * that counts or indexes log lines.
 */
using System.Text;
using Game;
using Xunit;

namespace Zorva.Tests;

public class PacketTests
{
    private static Packet Sent(byte[]? body)
    {
        Packet packet = PacketPool.GetPacket();
        packet.SeqID = 0xA1B2C3D4;
        packet.Code = 1;
        packet.Reserve = 2;
        packet.MainID = 3;
        packet.SubID = 151;
        packet.ProtoBuf = body;
        Assert.True(packet.ConvertPacketToBuf());
        return packet;
    }

    /// <summary>
    /// With 18 zero bytes, the length check passes (18 - 16 leaves a body of 2), so the packet is
    /// rejected for its content.
    /// </summary>
    private static void ReceiveDamaged() => Assert.False(new Packet { PckLen = 18 }.ConvertBufToPacket(new byte[18]));

    /// <summary>Only a few damaged packets are logged per minute. Starts a new minute, as other tests may have reached the limit.</summary>
    private static void BeginMinute()
    {
        // Moving the start back by 60,000 ms makes the next damaged packet open a new minute. That
        // packet already uses up one of the twenty log lines.
        Packet.s_damagedSince -= 60_000;
        ReceiveDamaged();
    }

    [Fact]
    public void A_packet_consists_of_a_header_and_a_body()
    {
        Packet sent = Sent([7, 8]);
        byte[] bytes = sent.FinalBuf![..sent.PckLen];
        // The length comes first, in big-endian order, and counts the header too: 16 + 2 = 18.
        // Bytes 6 and 7 hold the checksum and are skipped here.
        Assert.Equal([0, 0, 0, 18, (byte)'q', (byte)'v'], bytes[..6]);
        Assert.Equal([0xA1, 0xB2, 0xC3, 0xD4, 1, 2, 3, 151, 7, 8], bytes[8..]);

        Packet received = PacketPool.GetPacket();
        received.PckLen = 18;
        Assert.True(received.ConvertBufToPacket(bytes));
        Assert.Equal((0xA1B2C3D4, 1, 2, 3, 151, 2), (received.SeqID, received.Code, received.Reserve, received.MainID, received.SubID, received.ProtoLen));
        Assert.Equal([7, 8], received.ProtoBuf![..2]);
        Assert.Equal(16, Sent(null).PckLen);
    }

    [Fact]
    public void A_packet_is_rejected_if_any_byte_after_the_checksum_is_damaged()
    {
        Packet sent = Sent([7, 8]);
        BeginMinute();
        using var log = new LogLines();
        for (int i = NetConst.protocolCrcOffset; i < sent.PckLen; i++)
        {
            byte[] bytes = sent.FinalBuf![..sent.PckLen];
            // Flips a single bit, for example 7 becomes 3 in the first body byte.
            bytes[i] ^= 4;
            Assert.False(new Packet { PckLen = sent.PckLen }.ConvertBufToPacket(bytes));
        }
        // The header alone takes 16 bytes, so a length of 15 would give a body of -1 bytes.
        Assert.False(new Packet { PckLen = 15 }.ConvertBufToPacket(new byte[16]));
        Assert.StartsWith("Net: Packet.ConvertBufToPacket: Crc check is wrong!SeqID: 2712847316, Code: 1, Reserve: 2, MainID: 3, SubID: 151, PckLen: 18, ProtoLen: 2, MacRead: ", log[8]);
        Assert.Contains(", ProtoBuf: 03 08 , PacketBuf: 00 00 00 12 71 76 ", log[8]);
        Assert.Equal("Net: Packet.ConvertBufToPacket: Protobuf length < 0!", log[^1]);
    }

    [Fact]
    public void Only_twenty_damaged_packets_per_minute_are_logged_and_the_others_are_counted()
    {
        BeginMinute();
        using var log = new LogLines();
        for (int i = 0; i < 50; i++) ReceiveDamaged();
        // BeginMinute used one of the twenty lines before the log was captured, so 19 remain and
        // 50 - 19 = 31 packets are only counted.
        Assert.Equal(19, log.Count);
        BeginMinute();
        Assert.Equal("Net: Packet.ConvertBufToPacket: 31 more damaged packets came since the last one that was written out!", log[19]);
        // The new minute adds two lines: the count of skipped packets and the packet that opened
        // it.
        Assert.Equal(21, log.Count);
    }

    [Fact]
    public void Packets_must_be_smaller_than_256_kilobytes()
    {
        // 262127 + 16 = 262143 is the largest size allowed. One byte more reaches 262144 and is
        // refused.
        Assert.Equal(262143, Sent(new byte[262127]).PckLen);
        using var log = new LogLines();
        Assert.False(new Packet { ProtoBuf = new byte[262128] }.ConvertPacketToBuf());
        Assert.Equal(["Net: Packet.ConvertPacketToBuf: Protocol size is more then 256k !"], log);
    }

    [Fact]
    public void A_packet_can_be_returned_to_its_pool_only_once()
    {
        Packet packet = Sent([1]);
        byte[] buf = packet.FinalBuf!;
        PacketPool.RecoveryPacket(packet);
        Assert.Null(packet.FinalBuf);

        using var log = new LogLines();
        PacketPool.RecoveryPacket(packet);
        PacketPool.RecoveryBufferItem(new BufferItem { len = 4 });
        // The first return has reset the packet, so the message shows zeros instead of its IDs.
        Assert.Equal([
            "Net: PacketPool.RecoveryPacket: Can not find pck: 0, mainID: 0, subID: 0 in pool !",
            "Net: PacketPool.RecoveryBufferItem: Can not find bi: 4 in pool !",
        ], log);
        // Draws packets until the returned one comes up again. If the second return had stored it
        // twice, it would appear once more among the next 100.
        Packet first = PacketPool.GetPacket();
        while (first != packet) first = PacketPool.GetPacket();
        for (int i = 0; i < 100; i++) Assert.NotSame(packet, PacketPool.GetPacket());
    }

    [Fact]
    public void The_checksum_of_a_packet_also_covers_a_constant_that_is_never_sent()
    {
        byte[] bytes = Encoding.ASCII.GetBytes("-123456789-");
        // The dashes lie outside the range, so a wrong offset or count would change the result.
        Assert.Equal(0x4B37, CRC16Util.Update(bytes, 1, 9, 0xFFFF));
        byte[] both = [.. bytes[1..10], .. NetConst.protocolCrcData];
        Assert.Equal(CRC16Util.Update(both, 0, both.Length, 0xFFFF), CRC16Util.ComputeChecksum(bytes, 1, 9));
    }
}
