using System;
using System.Runtime.InteropServices;
using System.Text;

namespace QVEngine;

/// <summary>An encryption key and its initialization vector.</summary>
public sealed class QvKey : QvWarpperClass
{
    public QvKey() : base(QvWarpper.New_QvKey(), true) { }

    public QvKey(nint pointer) : base(Require(pointer), false) { }

    public byte[] Key
    {
        get => Held(Copy(QvWarpper.QvKey_GetKey(_ptr), QvWarpper.QvKey_GetKeySize(_ptr)));
        set
        {
            if (value is { Length: > 0 }) QvWarpper.QvKey_SetKey(_ptr, value, value.Length);
            GC.KeepAlive(this);
        }
    }

    public byte[] IV
    {
        get => Held(Copy(QvWarpper.QvKey_GetIV(_ptr), QvWarpper.QvKey_GetIVSize(_ptr)));
        set
        {
            if (value is { Length: > 0 }) QvWarpper.QvKey_SetIV(_ptr, value, value.Length);
            GC.KeepAlive(this);
        }
    }

    public void SetKey(string? text) => Key = Encoding.UTF8.GetBytes(text ?? "");
    public void SetIV(string? text) => IV = Encoding.UTF8.GetBytes(text ?? "");
    public string GetKey() => Encoding.UTF8.GetString(Key);
    public string GetIV() => Encoding.UTF8.GetString(IV);

    public void SetDefault()
    {
        QvWarpper.QvKey_SetDefault(_ptr);
        GC.KeepAlive(this);
    }

    protected override void DeleteSelf() => QvWarpper.Delete_QvKey(_ptr);

    internal static byte[] Copy(nint address, int length)
    {
        byte[] bytes = new byte[length];
        if (length > 0) Marshal.Copy(address, bytes, 0, length);
        return bytes;
    }
}
