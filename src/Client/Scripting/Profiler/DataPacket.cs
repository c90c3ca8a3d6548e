using System;
using System.Buffers.Binary;

namespace QVEngine.LuaProfiler;

/// <summary>What goes over the profiler link: a type, and bytes that the link itself never reads.</summary>
public sealed class DataPacket
{
    /// <summary>The type takes so many bytes.</summary>
    internal const int HeadSize = 4;

    private int msgType;
    private byte[] body = [];

    public int MsgType => msgType;
    public byte[] Body => body;

    /// <summary>The type and the body.</summary>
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
