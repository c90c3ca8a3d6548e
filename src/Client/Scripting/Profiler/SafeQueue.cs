using System.Diagnostics.CodeAnalysis;
using System.Threading;

namespace QVEngine.LuaProfiler;

/// <summary>
/// Lock-free ring buffer for exactly one producer thread and one consumer thread. Holds at most size - 1 elements, because
/// one slot always stays empty.
/// </summary>
public sealed class SafeQueue<T>(int size)
{
    private readonly int size = size;
    private readonly T[] objectArray = new T[size];
    private int head;
    private int tail;

    public bool Push(T obj)
    {
        int last = tail, next = Next(last);
        if (next == Volatile.Read(ref head)) return false;
        objectArray[last] = obj;
        Volatile.Write(ref tail, next);
        return true;
    }

    public bool Pop([MaybeNullWhen(false)] out T obj)
    {
        int first = head;
        if (first == Volatile.Read(ref tail))
        {
            obj = default;
            return false;
        }
        obj = objectArray[first];
        Volatile.Write(ref head, Next(first));
        return true;
    }

    /// <summary>Removes and returns all current elements. Returns false if there are none.</summary>
    public bool PopAll([NotNullWhen(true)] out T[]? objs)
    {
        int first = head, last = Volatile.Read(ref tail);
        objs = null;
        if (first == last) return false;
        objs = new T[(last - first + size) % size];
        for (int i = 0; i < objs.Length; i++) objs[i] = objectArray[(first + i) % size];
        Volatile.Write(ref head, last);
        return true;
    }

    public int Count() => (Volatile.Read(ref tail) - Volatile.Read(ref head) + size) % size;

    private int Next(int index) => index + 1 == size ? 0 : index + 1;
}
