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

    /// <summary>The handle whose native object holds this one's, so it must not go before.</summary>
    internal QvWarpperClass? Owner { get; init; }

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

    /// <summary>
    /// Takes the result of a call to the library. Only because of it does the handle outlive the call: one that nobody
    /// holds any longer may be cleaned up as soon as its address has been read.
    /// </summary>
    protected T Held<T>(T result)
    {
        GC.KeepAlive(this);
        return result;
    }

    protected static nint Require(nint pointer) =>
        pointer != 0 ? pointer : throw new NullReferenceException("A handle needs the address of a native object.");
}
