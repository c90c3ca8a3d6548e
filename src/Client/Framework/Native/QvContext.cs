using System;
using System.Runtime.InteropServices;
using System.Text;

namespace QVEngine;

/// <summary>Encrypts and decrypts data. If no key is passed, <see cref="DefaultKey"/> is used.</summary>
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

    /// <summary>Encrypts bytes. Returns null for empty input and on failure.</summary>
    public byte[]? Encode(int type, QvKey? key, byte[]? bytes) => Code(QvWarpper.QvContext_Encode, type, key, bytes);

    /// <summary>Decrypts bytes. Returns null for empty input and on failure.</summary>
    public byte[]? Decode(int type, QvKey? key, byte[]? bytes) => Code(QvWarpper.QvContext_Decode, type, key, bytes);

    /// <summary>Encrypts a string. Returns the result as Base64, or an empty string on failure.</summary>
    public string Encode(int type, QvKey? key, string? text) =>
        Guard(text, "QvContext::Encode ", plain => Convert.ToBase64String(Encode(type, key, Encoding.UTF8.GetBytes(plain)) ?? []));

    /// <summary>Decrypts the result of <see cref="Encode(int, QvKey?, string?)"/>. Returns an empty string on failure.</summary>
    public string Decode(int type, QvKey? key, string? text) =>
        Guard(text, "QvContext::Decode ", coded => Encoding.UTF8.GetString(Decode(type, key, Convert.FromBase64String(coded)) ?? []));

    /// <summary>Decodes a buffer as UTF-16. If its length is odd, the last byte is ignored.</summary>
    public static string ConvertToString(QvMsgData buffer) => new(MemoryMarshal.Cast<byte, char>(buffer.Data));

    public override void Dispose()
    {
        base.Dispose();
        // The native key and data holder were deleted together with the context, so their wrappers are invalid, too.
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
