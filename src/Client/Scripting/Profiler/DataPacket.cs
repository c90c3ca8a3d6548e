using System;
using System.Buffers.Binary;

namespace QVEngine.LuaProfiler;

/// <summary>A packet of the profiler connection: a message type and a serialised message.</summary>
public sealed class DataPacket
{
    /// <summary>Size of the packet's header in bytes. The header only contains the message type.</summary>
    internal const int HeadSize = 4;

    private int msgType;
    private byte[] body = [];

    public int MsgType => msgType;
    public byte[] Body => body;

    /// <summary>The bytes to send: the message type, followed by the message.</summary>
    public byte[] SendBuffer
    {
        get
        {
            var bytes = new byte[HeadSize + body.Length];
            BinaryPrimitives.WriteInt32BigEndian(bytes, msgType);
            body.CopyTo(bytes, HeadSize);
            return bytes;
        }
    }

    public void Serialize(int msgType, byte[]? data) => (this.msgType, body) = (msgType, data ?? []);

    public void LoadBytes(byte[] bytes, int length) =>
        (msgType, body) = (BinaryPrimitives.ReadInt32BigEndian(bytes), bytes.AsSpan(HeadSize, length - HeadSize).ToArray());
}
