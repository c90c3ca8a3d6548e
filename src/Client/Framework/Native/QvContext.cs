using System;
using System.Runtime.InteropServices;
using System.Text;

namespace QVEngine;

/// <summary>Encodes and decodes with a key, by default its own.</summary>
public sealed class QvContext(nint pointer, bool ownMem) : QvWarpperClass(Require(pointer), ownMem)
{
    private QvKey? _defaultKey;
    private QvMemDataHolder? _holder;

    public QvKey? DefaultKey
    {
        get
        {
            if (_defaultKey == null && Held(QvWarpper.QvContext_GetDefaultKey(_ptr)) is not 0 and var key) _defaultKey = new QvKey(key) { Owner = this };
            return _defaultKey;
        }
    }

    public QvMemDataHolder? MemDataHolder
    {
        get
        {
            if (_holder == null && Held(QvWarpper.QvContext_GetDataHolder(_ptr)) is not 0 and var holder) _holder = new QvMemDataHolder(holder) { Owner = this };
            return _holder;
        }
    }

    public static QvContext? CreateContext(string bundleName, string password) =>
        QvWarpper.QvCreateContext(bundleName, password) is not 0 and var context ? new QvContext(context, true) : null;

    /// <summary>None for empty input and when the library refuses.</summary>
    public byte[]? Encode(int type, QvKey? key, byte[]? bytes) => Code(QvWarpper.QvContext_Encode, type, key, bytes);

    /// <inheritdoc cref="Encode(int, QvKey?, byte[])"/>
    public byte[]? Decode(int type, QvKey? key, byte[]? bytes) => Code(QvWarpper.QvContext_Decode, type, key, bytes);

    /// <summary>The encoded text as Base64; empty when that fails.</summary>
    public string Encode(int type, QvKey? key, string? text) =>
        Guard(text, "QvContext::Encode ", plain => Convert.ToBase64String(Encode(type, key, Encoding.UTF8.GetBytes(plain)) ?? []));

    /// <summary>The text behind what <see cref="Encode(int, QvKey?, string?)"/> gave; empty when that fails.</summary>
    public string Decode(int type, QvKey? key, string? text) =>
        Guard(text, "QvContext::Decode ", coded => Encoding.UTF8.GetString(Decode(type, key, Convert.FromBase64String(coded)) ?? []));

    /// <summary>The buffer's bytes as UTF-16 text; an odd last byte is left out.</summary>
    public static string ConvertToString(QvMsgData buffer) => new(MemoryMarshal.Cast<byte, char>(buffer.Data));

    public override void Dispose()
    {
        base.Dispose();
        // What they stand for went with the context.
        _defaultKey?.Dispose();
        _holder?.Dispose();
        _defaultKey = null;
        _holder = null;
    }

    protected override void DeleteSelf() => QvWarpper.Delete_QvContext(_ptr);

    private byte[]? Code(QvWarpper.CodeEntry code, int type, QvKey? key, byte[]? bytes)
    {
        if (bytes is not { Length: > 0 }) return null;
        using QvMsgData output = new();
        key ??= DefaultKey;
        int result = Held(code(_ptr, type, key?.Pointer ?? 0, bytes, bytes.Length, output.Pointer));
        GC.KeepAlive(key);
        return result > 0 ? output.Data : null;
    }

    private static string Guard(string? text, string action, Func<string, string> code)
    {
        if (string.IsNullOrEmpty(text)) return "";
        try
        {
            return code(text);
        }
        catch (Exception e)
        {
            QvWarpper.Log(action + e);
            return "";
        }
    }
}
