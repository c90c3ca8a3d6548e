using System.Collections.Concurrent;

namespace Zorva.Desktop;

/// <summary>
/// Something in the graphics memory. It lives as long as anything refers to it, drawn or not; what nothing refers to
/// any more is freed on the main thread, the only one that may.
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
