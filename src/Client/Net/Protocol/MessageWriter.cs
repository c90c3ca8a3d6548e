/*
 * Writes a message by walking its form's fields in tag order; each field calls back into this
 * writer, and nested messages recurse through Message.
 */
using System.IO;
using System.Runtime.InteropServices;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>Serializes the messages between the client and the relay server. Both use this class.</summary>
internal sealed class MessageWriter : WireWriter
{
    public void Write(ProtocolMessage message, MemoryStream stream)
    {
        _stream = stream;
        Fields(MessageForm.Of(message.GetType()), message);
    }

    public void Message(int tag, MessageForm form, ProtocolMessage message)
    {
        int start = Begin(tag);
        Fields(form, message);
        End(start);
    }

    private void Fields(MessageForm form, ProtocolMessage message)
    {
        foreach (MessageField field in form.Fields) field.Write(message, this);
        // These bytes still contain their keys, so they are copied as they are, after the known
        // fields.
        if (message.Unknown != null) _stream.Write(CollectionsMarshal.AsSpan(message.Unknown));
    }
}
