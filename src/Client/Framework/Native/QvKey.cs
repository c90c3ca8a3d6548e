using System.Runtime.InteropServices;
using System.Text;

namespace QVEngine;

/// <summary>A key and its initialisation vector.</summary>
public sealed class QvKey : QvWarpperClass
{
    public QvKey() : base(QvWarpper.New_QvKey(), true) { }

    public QvKey(nint pointer) : base(Require(pointer), false) { }

    public byte[] Key
    {
        get => Copy(QvWarpper.QvKey_GetKey(m_Ptr), QvWarpper.QvKey_GetKeySize(m_Ptr));
        set
        {
            if (value is { Length: > 0 }) QvWarpper.QvKey_SetKey(m_Ptr, value, value.Length);
        }
    }

    public byte[] IV
    {
        get => Copy(QvWarpper.QvKey_GetIV(m_Ptr), QvWarpper.QvKey_GetIVSize(m_Ptr));
        set
        {
            if (value is { Length: > 0 }) QvWarpper.QvKey_SetIV(m_Ptr, value, value.Length);
        }
    }

    public void SetKey(string? text) => Key = Encoding.UTF8.GetBytes(text ?? "");
    public void SetIV(string? text) => IV = Encoding.UTF8.GetBytes(text ?? "");
    public string GetKey() => Encoding.UTF8.GetString(Key);
    public string GetIV() => Encoding.UTF8.GetString(IV);
    public void SetDefault() => QvWarpper.QvKey_SetDefault(m_Ptr);

    protected override void DeleteSelf() => QvWarpper.Delete_QvKey(m_Ptr);

    internal static byte[] Copy(nint address, int length)
    {
        byte[] bytes = new byte[length];
        if (length > 0) Marshal.Copy(address, bytes, 0, length);
        return bytes;
    }
}
