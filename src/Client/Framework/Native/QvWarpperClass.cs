using System;

namespace QVEngine;

/// <summary>A handle on an object of the native companion library, which it deletes if it owns it.</summary>
public abstract class QvWarpperClass : IDisposable
{
    protected nint m_Ptr;
    protected bool m_MemOwn;

    protected QvWarpperClass(nint pointer, bool ownMem)
    {
        m_Ptr = pointer;
        m_MemOwn = ownMem;
    }

    ~QvWarpperClass() => Dispose();

    internal nint Pointer => m_Ptr;

    public virtual void Dispose()
    {
        lock (this)
        {
            try
            {
                if (m_Ptr == 0) return;
                if (m_MemOwn)
                {
                    m_MemOwn = false;
                    DeleteSelf();
                }
                m_Ptr = 0;
            }
            finally
            {
                GC.SuppressFinalize(this);
            }
        }
    }

    protected abstract void DeleteSelf();

    protected static nint Require(nint pointer) =>
        pointer != 0 ? pointer : throw new NullReferenceException("A handle needs the address of a native object.");
}
