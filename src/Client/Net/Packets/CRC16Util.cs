using System;

namespace Game;

/// <summary>
/// The checksum of network packets: a CRC-16/MODBUS over the packet's bytes and a constant. The constant is never sent, so only peers that
/// know it can compute the checksum.
/// </summary>
public static class CRC16Util
{
    private static readonly int[] s_table = MakeTable();

    public static ushort ComputeChecksum(byte[] bytes, int off, int len)
    {
        int sum = Update(bytes, off, len, 0xFFFF);
        return (ushort)Update(NetConst.protocolCrcData, 0, NetConst.protocolCrcData.Length, sum);
    }

    public static int Update(byte[] b, int off, int len, int sum)
    {
        foreach (byte value in b.AsSpan(off, len)) sum = Update(value, sum);
        return sum;
    }

    public static int Update(int b, int sum) => s_table[(b ^ sum) & 0xFF] ^ (sum >> 8);

    private static int[] MakeTable()
    {
        var table = new int[256];
        for (int i = 0; i < table.Length; i++)
        {
            int value = i;
            for (int bit = 0; bit < 8; bit++) value = (value & 1) != 0 ? value >> 1 ^ 0xA001 : value >> 1;
            table[i] = value;
        }
        return table;
    }
}
