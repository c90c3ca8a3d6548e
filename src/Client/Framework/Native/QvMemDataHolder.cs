using System;
using System.Text;

namespace QVEngine;

/// <summary>A key-value store in native memory. It belongs to a <see cref="QvContext"/>.</summary>
public sealed class QvMemDataHolder : QvWarpperClass
{
    public QvMemDataHolder() : base(0, false) { }

    public QvMemDataHolder(nint pointer) : base(Require(pointer), false) { }

    public void SetInt(string? key, int v)
    {
        if (!string.IsNullOrEmpty(key)) QvWarpper.QvMemDataHolder_SetInt(_ptr, key, v);
        GC.KeepAlive(this);
    }

    public int GetInt(string? key) => string.IsNullOrEmpty(key) ? 0 : Held(QvWarpper.QvMemDataHolder_GetInt(_ptr, key));

    public void SetNumber(string? key, double v)
    {
        if (!string.IsNullOrEmpty(key)) QvWarpper.QvMemDataHolder_SetNumber(_ptr, key, v);
        GC.KeepAlive(this);
    }

    public double GetNumber(string? key) => string.IsNullOrEmpty(key) ? 0 : Held(QvWarpper.QvMemDataHolder_GetNumber(_ptr, key));

    public void SetString(string? key, string? value)
    {
        if (string.IsNullOrEmpty(key) || string.IsNullOrEmpty(value)) return;
        byte[] bytes = Encoding.UTF8.GetBytes(value);
        QvWarpper.QvMemDataHolder_SetRawData(_ptr, key, bytes, bytes.Length);
        GC.KeepAlive(this);
    }

    public string GetString(string? key)
    {
        if (string.IsNullOrEmpty(key)) return "";
        using QvMsgData buffer = new();
        return Held(QvWarpper.QvMemDataHolder_GetRawData(_ptr, key, buffer.Pointer)) > 0 ? Encoding.UTF8.GetString(buffer.Data) : "";
    }

    protected override void DeleteSelf() { }
}
