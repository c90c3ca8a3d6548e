using System;

namespace QVEngine;

/// <summary>Wraps an object of the native companion library. If the wrapper owns the object, Dispose deletes it.</summary>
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

    /// <summary>
    /// The wrapper of the native object that owns this one, or null if it has no owner. This reference keeps the garbage collector from
    /// finalizing the owner's wrapper, which would delete both native objects.
    /// </summary>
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
    /// Keeps this wrapper alive during a native call, so that the garbage collector can't finalize it and delete the native object before
    /// the call has returned. Used as Held(NativeCall(_ptr, ...)), which returns the call's result unchanged.
    /// </summary>
    protected T Held<T>(T result)
    {
        GC.KeepAlive(this);
        return result;
    }

    protected static nint Require(nint pointer) =>
        pointer != 0 ? pointer : throw new NullReferenceException("A handle needs the address of a native object.");
}
