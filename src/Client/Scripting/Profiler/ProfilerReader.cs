/*
 * Decodes tagged binary fields from a stream: a key, whose low three bits tell the value's form,
 * then the value. Rest and Fields take keys in a loop and offer each to the message's Read, which
 * calls back into Number, Text or Message to consume the value; a refused key goes to Skip. Nested
 * messages recurse on the same reader, so all levels share the stream and its byte count.
 */
using System;
using System.IO;
using System.Text;
using com.quorvanel.zorva.protocol.game;

namespace QVEngine.LuaProfiler;

/// <summary>Reads messages from untrusted data. Throws <see cref="ProtocolBufferException"/> if the data is invalid.</summary>
internal sealed class ProfilerReader(Stream stream)
{
    private const int Piece = 64 * 1024;

    /// <summary>Number of bytes read so far.</summary>
    private long _at;

    /// <summary>Reads a message that extends to the end of the stream.</summary>
    public void Rest<T>(T message) where T : ProfilerMessage<T>, new()
    {
        message.MakeLists();
        while (stream.ReadByte() is >= 0 and var key) Field(message, (byte)key);
    }

    public void Fields<T>(T message, int length) where T : ProfilerMessage<T>, new()
    {
        message.MakeLists();
        long limit = _at + length;
        while (_at < limit) Field(message, Next());
        // A value that crosses the limit is only noticed afterwards: with 2 bytes left, a text
        // with a 1-byte key, a 1-byte length and 5 bytes of content ends 5 bytes past it.
        if (_at != limit) throw new ProtocolBufferException("Read past max limit");
    }

    public long Number() => (long)Raw(Next());

    public string Text() => Encoding.UTF8.GetString(Bytes(Length()));

    public T Message<T>() where T : ProfilerMessage<T>, new()
    {
        T message = new();
        Fields(message, Length());
        return message;
    }

    public int Length()
    {
        ulong length = Raw(Next());
        return length <= int.MaxValue ? (int)length : throw new ProtocolBufferException("The message is too long");
    }

    private void Field<T>(T message, byte key) where T : ProfilerMessage<T>, new()
    {
        // Read sees only the first key byte and must consume nothing when it returns false. A byte
        // above 127 starts a longer key, whose remaining bytes Raw reads before Skip.
        if (!message.Read(key, this)) Skip(Raw(key));
    }

    private void Skip(ulong key)
    {
        if (key >> 3 == 0) throw new ProtocolBufferException("Invalid field id: 0, something went wrong in the stream");
        switch ((WireType)(key & 7))
        {
            case WireType.Number: Number(); break;
            case WireType.Eight: Bytes(8); break;
            case WireType.Bytes: Bytes(Length()); break;
            case WireType.Four: Bytes(4); break;
            default: throw new ProtocolBufferException($"Unknown field type {key & 7}");
        }
    }

    private byte Next()
    {
        int next = stream.ReadByte();
        if (next < 0) throw new EndOfStreamException();
        _at++;
        return (byte)next;
    }

    private ulong Raw(byte first)
    {
        Span<byte> bytes = stackalloc byte[10];
        bytes[0] = first;
        int count = 1, at = 0;
        while (bytes[count - 1] > 127 && count < bytes.Length) bytes[count++] = Next();
        return Varint.TryRead(bytes[..count], ref at, out ulong number) ? number : throw new ProtocolBufferException("The number is too long");
    }

    private byte[] Bytes(int length)
    {
        // Allocates memory as data arrives. The declared length can't be trusted: it may be huge.
        byte[] bytes = new byte[Math.Min(length, Piece)];
        for (int count = 0; count < length;)
        {
            // Doubles the full buffer up to the length: 200,000 bytes take 65,536, then 131,072,
            // then 200,000. The 2L keeps the product from overflowing int.
            if (count == bytes.Length) Array.Resize(ref bytes, (int)Math.Min(length, 2L * count));
            stream.ReadExactly(bytes, count, bytes.Length - count);
            count = bytes.Length;
        }
        _at += length;
        return bytes;
    }
}
