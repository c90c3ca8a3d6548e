using System.Collections.Concurrent;

namespace Zorva.Desktop;

/// <summary>
/// An object in graphics memory. The garbage collector decides when it is no longer needed, and the main thread, the only one
/// that can use OpenGL, then frees it.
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
