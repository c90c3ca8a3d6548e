using System;

namespace Zorva.Tests;

/// <summary>Waits for what other threads and programs do.</summary>
internal static class Patience
{
    /// <summary>No busy machine takes that long, only something broken does.</summary>
    public const int Milliseconds = 120_000;

    /// <param name="meanwhile">Done between two looks.</param>
    /// <param name="complaint">What is wrong when it doesn't happen.</param>
    public static void Until(Func<bool> condition, Action meanwhile, Func<string>? complaint = null)
    {
        for (long end = Environment.TickCount64 + Milliseconds; !condition(); meanwhile())
        {
            if (Environment.TickCount64 > end) throw new TimeoutException(complaint?.Invoke() ?? "It didn't happen within two minutes.");
        }
    }
}
