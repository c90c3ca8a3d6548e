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
    public static void KeepMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(TrimThreshold, Gigabyte);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library, which has its own ways.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
