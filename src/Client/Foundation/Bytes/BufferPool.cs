using System;

namespace Game;

/// <summary>A thread-safe pool of byte arrays for network packets. There are seven sizes, each with its own lock.</summary>
public sealed class BufferPool
{
    public enum BufferSizeType { Size32, Size64, Size128, Size256, Size512, Size1024, Size2048, Count }

    private static readonly int[] s_typeSizes = [32, 64, 128, 256, 512, 1024, 2048];
    private static readonly int[] s_typeNums = [100, 50, 50, 50, 20, 10, 5];

    private readonly LendingPool<byte[]>[] _pools = Array.ConvertAll(s_typeSizes, size => new LendingPool<byte[]>(() => new byte[size]));

    /// <summary>Allocates the initial buffers of every size.</summary>
    public void Init()
    {
        for (int i = 0; i < _pools.Length; i++) _pools[i].Fill(s_typeNums[i]);
    }

    /// <summary>Rents a buffer of at least <paramref name="size"/> bytes. It may contain old data.</summary>
    public byte[] GetBuf(int size)
    {
        int i = getIndex(size);
        return i < 0 ? new byte[size] : _pools[i].Take();
    }

    /// <summary>Returns a rented buffer to the pool. Other arrays are ignored by <see cref="LendingPool{T}.GiveBack"/>.</summary>
    public void RecoveryBuf(byte[] buf)
    {
        int i = getIndex(buf.Length);
        if (i >= 0) _pools[i].GiveBack(buf);
    }

    public void Destroy()
    {
        foreach (LendingPool<byte[]> bufs in _pools) bufs.Clear();
    }

    internal int FreeCount(BufferSizeType type) => _pools[(int)type].FreeCount;

    private static int getIndex(int size)
    {
        for (int i = 0; i < s_typeSizes.Length; i++)
        {
            if (s_typeSizes[i] >= size) return i;
        }
        return -1;
    }
}
