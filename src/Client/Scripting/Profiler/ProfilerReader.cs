using System;
using System.IO;
using System.Text;
using com.quorvanel.zorva.protocol.game;

namespace QVEngine.LuaProfiler;

/// <summary>Reads messages from bytes that anybody may have sent. What can't be one is an error for the caller.</summary>
internal sealed class ProfilerReader(byte[] bytes)
{
    private int _at;

    /// <summary>The length that stands before a message in a stream.</summary>
    public static int ReadLength(Stream stream)
    {
        Span<byte> number = stackalloc byte[10];
        int count = 0, at = 0;
        do
        {
            int next = stream.ReadByte();
            if (next < 0) throw new EndOfStreamException();
            number[count++] = (byte)next;
        }
        while (number[count - 1] > 127 && count < number.Length);
        return Varint.TryRead(number[..count], ref at, out ulong length) && length <= int.MaxValue ? (int)length : throw new ProtocolBufferException("A message can't be so long");
    }

    public void Fields<T>(T message, int limit) where T : ProfilerMessage<T>, new()
    {
        message.MakeLists();
        while (_at < limit)
        {
            if (_at == bytes.Length) throw new EndOfStreamException();
            if (!message.Read(bytes[_at], this)) Skip();
        }
        if (_at != limit) throw new ProtocolBufferException("Read past max limit");
    }

    /// <summary>Reads a field's value, whose key has one byte.</summary>
    public long Number()
    {
        _at++;
        return (long)Raw();
    }

    /// <inheritdoc cref="Number"/>
    public string Text()
    {
        _at++;
        int length = Length();
        _at += length;
        return Encoding.UTF8.GetString(bytes, _at - length, length);
    }

    /// <inheritdoc cref="Number"/>
    public T Message<T>() where T : ProfilerMessage<T>, new()
    {
        _at++;
        T message = new();
        Fields(message, Length() + _at);
        return message;
    }

    private ulong Raw() => Varint.TryRead(bytes, ref _at, out ulong number) ? number
        : throw (_at == bytes.Length ? new EndOfStreamException() : new ProtocolBufferException("A number can't be so long"));

    private int Length()
    {
        ulong length = Raw();
        return length <= (ulong)(bytes.Length - _at) ? (int)length : throw new EndOfStreamException();
    }

    private void Skip()
    {
        ulong key = Raw();
        if (key >> 3 == 0) throw new ProtocolBufferException("Invalid field id: 0, something went wrong in the stream");
        switch ((WireType)(key & 7))
        {
            case WireType.Number: Raw(); break;
            case WireType.Eight: Pass(8); break;
            case WireType.Bytes: Pass(Length()); break;
            case WireType.Four: Pass(4); break;
            default: throw new ProtocolBufferException($"Fields of type {key & 7} can't be skipped");
        }
    }

    private void Pass(int length) => _at = length <= bytes.Length - _at ? _at + length : throw new EndOfStreamException();
}
