namespace Game;

/// <summary>The simulation's random number generator: a 48-bit linear congruential generator, identical on every client.</summary>
public sealed class RandomUtil
{
    private const long Multiplier = 0x5DEECE66D;
    private const long Addend = 0xB;
    private const long Mask = (1L << 48) - 1;

    private long _seed;

    public void setSeed(long seed) => _seed = seed;

    /// <summary>All 32 bits of the most recently drawn random number, even if fewer were requested.</summary>
    public int Last => (int)(_seed >> 16);

    /// <summary>Returns a random number with the given number of bits.</summary>
    public int next(int bits)
    {
        _seed = (_seed * Multiplier + Addend) & Mask;
        return (int)(_seed >> (48 - bits));
    }

    public int nextInt() => next(32);

    /// <summary>Returns an integer in the range [0, n). If n isn't positive, returns 0 without advancing the generator.</summary>
    public int nextInt(int n)
    {
        if (n <= 0) return 0;
        if ((n & -n) == n) return (int)(((long)n * next(31)) >> 31);

        // If n doesn't divide 2^31, the highest numbers would make small results slightly more likely. Draw again if one of these numbers
        // comes up. The sum in the condition only becomes negative for them, because it overflows.
        int drawn, value;
        do
        {
            drawn = next(31);
            value = drawn % n;
        } while (drawn - value + (n - 1) < 0);
        return value;
    }
}
