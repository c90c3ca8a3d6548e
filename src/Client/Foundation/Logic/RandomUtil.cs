namespace Game;

/// <summary>The simulation's random numbers: a 48-bit linear congruential generator, alike on every client.</summary>
public sealed class RandomUtil
{
    private const long Multiplier = 0x5DEECE66D;
    private const long Addend = 0xB;
    private const long Mask = (1L << 48) - 1;

    private long _seed;

    public void setSeed(long seed) => _seed = seed;

    /// <summary>The last number that was drawn, with all its bits.</summary>
    public int Last => (int)(_seed >> 16);

    /// <summary>The upper bits of the next state.</summary>
    public int next(int bits)
    {
        _seed = (_seed * Multiplier + Addend) & Mask;
        return (int)(_seed >> (48 - bits));
    }

    public int nextInt() => next(32);

    /// <summary>A whole number from 0 up to n, n excluded; 0 without a draw when there is none.</summary>
    public int nextInt(int n)
    {
        if (n <= 0) return 0;
        if ((n & -n) == n) return (int)(((long)n * next(31)) >> 31);

        // The last, incomplete run of n numbers is drawn again: its first ones would come up too often.
        int drawn, value;
        do
        {
            drawn = next(31);
            value = drawn % n;
        } while (drawn - value + (n - 1) < 0);
        return value;
    }
}
