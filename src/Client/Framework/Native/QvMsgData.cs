using System;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace QVEngine;

/// <summary>A byte buffer in native memory.</summary>
public sealed class QvMsgData : QvWarpperClass
{
    public QvMsgData() : base(QvWarpper.New_QvMsgData(), true) { }

    public QvMsgData(nint pointer) : base(Require(pointer), false) { }

    public int Size
    {
        get => Held(QvWarpper.QvMsgData_Size(_ptr));
        set
        {
            if (value >= 0) QvWarpper.QvMsgData_ReSize(_ptr, value);
            GC.KeepAlive(this);
        }
    }

    [AllowNull]
    public byte[] Data
    {
        get => Held(QvKey.Copy(QvWarpper.QvMsgData_Data(_ptr), Size));
        set
        {
            Size = value?.Length ?? 0;
            if (value is { Length: > 0 }) Marshal.Copy(value, 0, QvWarpper.QvMsgData_Data(_ptr), value.Length);
            GC.KeepAlive(this);
        }
    }

    protected override void DeleteSelf() => QvWarpper.Delete_QvMsgData(_ptr);
}
