using System;
using System.Text;

namespace Zorva.Engine;

/// <summary>A file taken as it is: a script, a table, a version text.</summary>
public sealed class TextAsset(byte[] content) : Asset
{
    /// <summary>The whole text, read as UTF-8, without a byte order mark.</summary>
    public string Text => field ??= Read(content);

    /// <summary>A fresh copy at each read: scripts are decrypted in place.</summary>
    public byte[] Bytes => (byte[])content.Clone();

    internal static string Read(ReadOnlySpan<byte> content) => Encoding.UTF8.GetString(content.StartsWith(Encoding.UTF8.Preamble) ? content[3..] : content);
}
