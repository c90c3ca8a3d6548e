/*
 * Builds a serialized message in memory by running the message's own Write method, passed as a
 * delegate, against a fresh writer. Null texts and lists write nothing. Nested messages go into
 * the same writer, each enclosed by Begin and End.
 */
using System;
using System.Collections.Generic;
using System.IO;
using com.quorvanel.zorva.protocol.game;

namespace QVEngine.LuaProfiler;

internal sealed class ProfilerWriter : WireWriter
{
    public static MemoryStream Write(Action<ProfilerWriter> fields)
    {
        ProfilerWriter writer = new();
        fields(writer);
        // The caller takes over the stream and has to dispose it.
        return writer._stream;
    }

    public void OptionalText(int tag, string? text)
    {
        if (text != null) Text(tag, text);
    }

    public void Texts(int tag, List<string>? texts)
    {
        if (texts == null) return;
        foreach (string text in texts) Text(tag, text);
    }

    public void Messages<T>(int tag, List<T>? messages) where T : ProfilerMessage<T>, new()
    {
        if (messages == null) return;
        foreach (T message in messages)
        {
            int start = Begin(tag);
            message.Write(this);
            End(start);
        }
    }
}
