using System;
using System.Text;

namespace Zorva.Engine;

/// <summary>The unprocessed contents of a file, such as a script or a table.</summary>
public sealed class TextAsset(byte[] content) : Asset
{
    /// <summary>The contents as a string, decoded as UTF-8 without the byte order mark.</summary>
    public string Text => field ??= Read(content);

    /// <summary>The contents. Returns a new copy each time, because scripts are decrypted in place.</summary>
    public byte[] Bytes => (byte[])content.Clone();

    internal static string Read(ReadOnlySpan<byte> content) => Encoding.UTF8.GetString(content.StartsWith(Encoding.UTF8.Preamble) ? content[3..] : content);
}
