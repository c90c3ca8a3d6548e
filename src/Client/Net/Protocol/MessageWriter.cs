using System;
using System.IO;
using System.Runtime.InteropServices;
using System.Text;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>Writes messages to a stream, one after the other.</summary>
internal sealed class MessageWriter
{
    private MemoryStream _stream = null!;

    public void Write(ProtocolMessage message, MemoryStream stream)
    {
        _stream = stream;
        Fields(MessageForm.Of(message.GetType()), message);
    }

    public void Number(int tag, long number)
    {
        Key(tag, WireType.Number);
        Varint((ulong)number);
    }

    public void Text(int tag, string text)
    {
        Key(tag, WireType.Bytes);
        int length = Encoding.UTF8.GetByteCount(text);
        Varint((ulong)length);
        Encoding.UTF8.GetBytes(text, Room(length));
    }

    public void Message(int tag, MessageForm form, ProtocolMessage message)
    {
        Key(tag, WireType.Bytes);
        _stream.WriteByte(0);
        int start = (int)_stream.Position;
        Fields(form, message);
        int length = (int)_stream.Position - start;

        // The length goes before the message: one byte is free for it, and a long message moves up for more.
        int more = 0;
        for (int rest = length >> 7; rest > 0; rest >>= 7) more++;
        if (more > 0)
        {
            Room(more);
            Buffer.BlockCopy(_stream.GetBuffer(), start, _stream.GetBuffer(), start + more, length);
        }
        _stream.Position = start - 1;
        Varint((ulong)length);
        _stream.Position += length;
    }

    private void Fields(MessageForm form, ProtocolMessage message)
    {
        foreach (MessageField field in form.Fields) field.Write(message, this);
        if (message.Unknown != null) _stream.Write(CollectionsMarshal.AsSpan(message.Unknown));
    }

    private void Key(int tag, WireType wire) => Varint((ulong)(tag << 3 | (int)wire));

    private void Varint(ulong number)
    {
        for (; number > 127; number >>= 7) _stream.WriteByte((byte)(number | 128));
        _stream.WriteByte((byte)number);
    }

    private Span<byte> Room(int length)
    {
        int at = (int)_stream.Position;
        if (at + length > _stream.Length) _stream.SetLength(at + length);
        _stream.Position = at + length;
        return _stream.GetBuffer().AsSpan(at, length);
    }
}
