using System;

namespace QVEngine;

/// <summary>A handle on an object of the native companion library, which it deletes if it owns it.</summary>
public abstract class QvWarpperClass : IDisposable
{
    protected nint _ptr;
    protected bool _memOwn;

    protected QvWarpperClass(nint pointer, bool ownMem)
    {
        _ptr = pointer;
        _memOwn = ownMem;
    }

    ~QvWarpperClass() => Dispose();

    internal nint Pointer => _ptr;

    public virtual void Dispose()
    {
        lock (this)
        {
            try
            {
                if (_ptr == 0) return;
                if (_memOwn)
                {
                    _memOwn = false;
                    DeleteSelf();
                }
                _ptr = 0;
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
