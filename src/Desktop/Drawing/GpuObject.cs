using System.Collections.Concurrent;

namespace Zorva.Desktop;

/// <summary>
/// An object in graphics memory. When it is no longer used, the garbage collector calls its finaliser, which puts it into a queue. The main
/// thread then frees it, because other threads can't use OpenGL.
/// </summary>
internal abstract class GpuObject
{
    private static readonly ConcurrentQueue<GpuObject> s_unused = [];

    ~GpuObject() => s_unused.Enqueue(this);

    public static void FreeUnused()
    {
        while (s_unused.TryDequeue(out GpuObject? unused)) unused.Free();
    }

    protected abstract void Free();
}
