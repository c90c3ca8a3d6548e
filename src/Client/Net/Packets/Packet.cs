using System;
using System.Text;

namespace Game;

/// <summary>Handles a push message, or the response to a request.</summary>
public delegate void Packet_CallBack(Packet pck);

/// <summary>
/// A message to or from a server: a 16-byte big-endian header and a body. Only one thread may use a packet at a time. Threads pass packets
/// to each other through locked queues.
/// </summary>
public sealed class Packet
{
    /// <summary>
    /// Whether a battle is running. If so, the bodies of sent packets are kept until it ends, so that the garbage collector doesn't have to
    /// free them during the battle.
    /// </summary>
    public static bool s_bIsInFight;

    /// <summary>
    /// Maximum number of malformed packets logged per minute. Any further ones are only counted, so that the log can't fill the disk.
    /// </summary>
    private const int WrittenDamaged = 20;

    private static readonly object s_damagedLock = new();
    /// <summary>The start of the current one-minute period for counting malformed packets, in milliseconds.</summary>
    internal static long s_damagedSince = long.MinValue / 2;
    private static int s_damaged;

    private int _pckReceiveLen;
    /// <summary>
    /// True if the code that sends the packet has allocated the body itself. Such a body must not be returned to the buffer pool.
    /// </summary>
    private bool _protoBuf_AddReused;

    /// <summary>The length of the body. The buffer that contains the body may be longer.</summary>
    public int ProtoLen { get; set; }

    /// <summary>The packet's length including the header.</summary>
    public int PckLen { get; set; }

    /// <summary>The number of bytes received so far. Only for scripts: the client itself doesn't set it.</summary>
    public int PckReceiveLen
    {
        get => _pckReceiveLen;
        set
        {
            _pckReceiveLen = value;
            if (value == PckLen) PckIsReceived = true;
        }
    }

    public bool PckIsReceived { get; private set; }
    public uint SeqID { get; set; }
    public byte Code { get; set; }
    public byte Reserve { get; set; }
    public byte MainID { get; set; }
    public byte SubID { get; set; }
    /// <summary>When the packet was last queued (UTC).</summary>
    public DateTime TimeInsert { get; set; }
    /// <summary>Free for use by scripts. The client neither sets nor reads it.</summary>
    public bool SendSuccess { get; set; }
    public byte[]? ProtoBuf { get; set; }
    public byte[]? FinalBuf { get; set; }
    public Packet_CallBack? PCK_CallBack { get; set; }

    public int GetPckLeft() => PckLen - PckReceiveLen;

    /// <summary>Writes header and body into <see cref="FinalBuf"/>. Returns false if the packet is too long.</summary>
    public bool ConvertPacketToBuf()
    {
        byte[] body = ProtoBuf ?? [];
        PckLen = body.Length + NetConst.protocolHeaderLength;
        if (PckLen >= NetConst.protocolMaxPacketSize) return Refuse("ConvertPacketToBuf: Protocol size is more then 256k !");

        byte[] buf = PacketPool.GetBuf_FromBufPool(PckLen);
        DataConverter.WriteInt(buf, 0, PckLen, true);
        DataConverter.WriteBytes(buf, 4, NetConst.protocolFlagData);
        DataConverter.WriteUInt(buf, 8, SeqID, true);
        DataConverter.WriteByte(buf, 12, Code);
        DataConverter.WriteByte(buf, 13, Reserve);
        DataConverter.WriteByte(buf, 14, MainID);
        DataConverter.WriteByte(buf, 15, SubID);
        DataConverter.WriteBytes(buf, NetConst.protocolHeaderLength, body);
        DataConverter.WriteUShort(buf, 6, Checksum(buf), true);

        FinalBuf = buf;
        ProtoLen = body.Length;
        _protoBuf_AddReused = true;
        return true;
    }

    /// <summary>Parses a packet of length <see cref="PckLen"/>. Returns false if it is malformed.</summary>
    public bool ConvertBufToPacket(byte[]? buf)
    {
        if (buf == null) return Refuse("ConvertBufToPacket: buf is null!");

        FinalBuf = buf;
        ushort checksum = DataConverter.ReadUShort(buf, 6, true);
        SeqID = DataConverter.ReadUInt(buf, 8, true);
        Code = DataConverter.ReadByte(buf, 12);
        Reserve = DataConverter.ReadByte(buf, 13);
        MainID = DataConverter.ReadByte(buf, 14);
        SubID = DataConverter.ReadByte(buf, 15);

        ProtoLen = PckLen - NetConst.protocolHeaderLength;
        if (ProtoLen < 0) return IsDamagedWritten() && Refuse("ConvertBufToPacket: Protobuf length < 0!");
        _protoBuf_AddReused = false;
        ProtoBuf = PacketPool.GetBuf_FromBufPool(ProtoLen);
        DataConverter.ReadBytesTo(buf, ProtoBuf, NetConst.protocolHeaderLength, ProtoLen);

        ushort computed = Checksum(buf);
        if (computed == checksum) return true;
        return IsDamagedWritten() && Refuse("ConvertBufToPacket: Crc check is wrong!"
            + $"SeqID: {SeqID}, Code: {Code}, Reserve: {Reserve}, MainID: {MainID}, SubID: {SubID}, PckLen: {PckLen}, ProtoLen: {ProtoLen}, "
            + $"MacRead: {checksum}, MacCaculate: {computed}, ProtoBuf: {Hex(ProtoBuf, ProtoLen)}, PacketBuf: {Hex(buf, PckLen)}");
    }

    /// <summary>Clears the packet without returning its buffers to the pool.</summary>
    public void Reset()
    {
        ProtoLen = 0;
        PckLen = 0;
        _pckReceiveLen = 0;
        PckIsReceived = false;
        SeqID = 0;
        Code = 0;
        Reserve = 0;
        MainID = 0;
        SubID = 0;
        _protoBuf_AddReused = false;
        ProtoBuf = null;
        FinalBuf = null;
        PCK_CallBack = null;
    }

    public void Clear()
    {
        if (ProtoBuf != null)
        {
            if (!_protoBuf_AddReused) PacketPool.RecoveryBuf_ToBufPool(ProtoBuf);
            else if (s_bIsInFight) PacketPool.RecoveryBuf_Protocol(ProtoBuf);
        }
        if (FinalBuf != null) PacketPool.RecoveryBuf_ToBufPool(FinalBuf);
        Reset();
    }

    private ushort Checksum(byte[] buf) => CRC16Util.ComputeChecksum(buf, NetConst.protocolCrcOffset, PckLen - NetConst.protocolCrcOffset);

    private static bool IsDamagedWritten()
    {
        lock (s_damagedLock)
        {
            long now = Environment.TickCount64;
            if (now - s_damagedSince >= 60_000)
            {
                if (s_damaged > WrittenDamaged) Refuse($"ConvertBufToPacket: {s_damaged - WrittenDamaged} more damaged packets came since the last one that was written out!");
                (s_damagedSince, s_damaged) = (now, 0);
            }
            return ++s_damaged <= WrittenDamaged;
        }
    }

    private static bool Refuse(string reason)
    {
        GameUtil.LogError("Net: Packet." + reason, GameUtil.CHANNEL_NET, true);
        return false;
    }

    private static string Hex(byte[] buf, int len)
    {
        var text = new StringBuilder(len * 3);
        foreach (byte b in buf.AsSpan(0, len)) text.Append(b.ToString("X2")).Append(' ');
        return text.ToString();
    }
}
