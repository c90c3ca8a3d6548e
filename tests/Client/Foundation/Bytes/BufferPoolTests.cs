/*
 * Tests a pool that lends out byte arrays by size class, through GetBuf to rent and RecoveryBuf to
 * return. The tests cover rounding, the order of reuse, refused returns and use by several
 * threads.
 */
using System.Threading;
using System.Threading.Tasks;
using Game;
using Xunit;

namespace Zorva.Tests;

public class BufferPoolTests
{
    private readonly BufferPool _pool = new();

    /// <summary>
    /// The smallest class is 32, even for size 0. Above 2048, a buffer has exactly the requested
    /// size.
    /// </summary>
    [Theory]
    [InlineData(0, 32)]
    [InlineData(32, 32)]
    [InlineData(33, 64)]
    [InlineData(2048, 2048)]
    [InlineData(2049, 2049)]
    public void Sizes_of_pooled_buffers_are_rounded_up_to_a_power_of_two(int size, int length) => Assert.Equal(length, _pool.GetBuf(size).Length);

    [Fact]
    public void Buffers_are_reused_in_the_order_in_which_they_were_returned()
    {
        byte[] a = _pool.GetBuf(20), b = _pool.GetBuf(20);
        a[0] = 5;
        _pool.RecoveryBuf(a);
        _pool.RecoveryBuf(b);
        // Requests for 20, 32 and 1 bytes share the 32-byte class. The old content stays, so a
        // renter can't expect zeros.
        Assert.Same(a, _pool.GetBuf(32));
        Assert.Equal(5, a[0]);
        Assert.Same(b, _pool.GetBuf(1));
    }

    [Fact]
    public void Only_rented_buffers_can_be_returned_to_the_pool()
    {
        _pool.Init();
        byte[] buf = _pool.GetBuf(32);
        _pool.RecoveryBuf(buf);
        _pool.RecoveryBuf(buf);
        _pool.RecoveryBuf(new byte[32]);
        _pool.RecoveryBuf(new byte[20]);
        _pool.RecoveryBuf(_pool.GetBuf(5000));
        // The one rented buffer counts once; the second return and the foreign arrays add nothing.
        Assert.Equal(100, _pool.FreeCount(BufferPool.BufferSizeType.Size32));
    }

    [Fact]
    public void Two_threads_never_get_the_same_buffer()
    {
        int shared = 0;
        Parallel.For(0, 8, id =>
        {
            for (int i = 0; i < 2000; i++)
            {
                byte[] buf = _pool.GetBuf(64);
                buf[0] = (byte)id;
                // Lets other threads run between the write and the check, where a doubly rented
                // buffer would show another id.
                if (i % 16 == 0) Thread.Yield();
                if (buf[0] != id) shared++;
                _pool.RecoveryBuf(buf);
            }
        });
        Assert.Equal(0, shared);
    }
}
