using System;
using System.Runtime.InteropServices;

namespace Zorva.Desktop;

/// <summary>What the C library of most Linux systems can be told.</summary>
internal static partial class CLibrary
{
    private const int TrimThreshold = -1, Gigabyte = 1 << 30;

    /// <summary>
    /// Memory that is freed stays with the program. Where there is no graphics card, drawing takes and frees some in every
    /// picture, and each time it would go back to the system: 3 ms of a picture.
    /// </summary>
    public static void KeepMemory() => Try(static () => SetOption(TrimThreshold, Gigabyte));

    /// <summary>Other libraries read this variable, which .NET would keep to itself. What the player has set stays.</summary>
    public static void SetVariable(string name, string value) => Try(() => SetVariable(name, value, overwrite: 0));

    private static void Try(Func<int> call)
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = call();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library, which has its own ways.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc.so.6", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
}
