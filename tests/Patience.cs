using System;
using System.Runtime.CompilerServices;

namespace Zorva.Tests;

/// <summary>Waits for other threads and programs.</summary>
internal static class Patience
{
    /// <summary>The timeout. Even on a busy machine, only a bug makes a test wait this long.</summary>
    public const int Milliseconds = 120_000;

    /// <param name="meanwhile">Runs between two checks of the condition.</param>
    /// <param name="error">Returns the error message for a timeout. By default, it contains the code of the condition.</param>
    public static void Until(Func<bool> condition, Action meanwhile, Func<string>? error = null, [CallerArgumentExpression(nameof(condition))] string expected = "")
    {
        for (long end = Environment.TickCount64 + Milliseconds; !condition(); meanwhile())
        {
            if (Environment.TickCount64 > end) throw new TimeoutException(error?.Invoke() ?? "This didn't become true within two minutes: " + expected);
        }
    }
}
