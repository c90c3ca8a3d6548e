using System;
using System.IO;
using System.Text;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>Writes message fields, each as a key followed by its value.</summary>
internal class WireWriter
{
    protected MemoryStream _stream = new();

    public void Number(int tag, long number)
    {
        Key(tag, WireType.Number);
        Varint.Write(_stream, (ulong)number);
    }

    public void Text(int tag, string text)
    {
        Key(tag, WireType.Bytes);
        int length = Encoding.UTF8.GetByteCount(text);
        Varint.Write(_stream, (ulong)length);
        Encoding.UTF8.GetBytes(text, Room(length));
    }

    /// <summary>Starts a nested message. Pass the result to <see cref="End"/>.</summary>
    protected int Begin(int tag)
    {
        Key(tag, WireType.Bytes);
        _stream.WriteByte(0);
        return (int)_stream.Position;
    }

    protected void End(int start)
    {
        int length = (int)_stream.Position - start;

        // Begin has reserved one byte in front of the message for its length. If the length needs more, shift the message.
        int more = 0;
        for (int rest = length >> 7; rest > 0; rest >>= 7) more++;
        if (more > 0)
        {
            Room(more);
            Buffer.BlockCopy(_stream.GetBuffer(), start, _stream.GetBuffer(), start + more, length);
        }
        _stream.Position = start - 1;
        Varint.Write(_stream, (ulong)length);
        _stream.Position += length;
    }

    private void Key(int tag, WireType wire) => Varint.Write(_stream, (ulong)(tag << 3 | (int)wire));

    private Span<byte> Room(int length)
    {
        int at = (int)_stream.Position;
        if (at + length > _stream.Length) _stream.SetLength(at + length);
        _stream.Position = at + length;
        return _stream.GetBuffer().AsSpan(at, length);
    }
}
