using System;
using System.Runtime.InteropServices;

namespace Zorva.Desktop;

/// <summary>Settings of glibc, the C library of most Linux systems.</summary>
internal static partial class CLibrary
{
    private const int TrimThreshold = -1, Gigabyte = 1 << 30;

    /// <summary>
    /// Makes the allocator keep freed blocks below 128 KB instead of returning them to the system. Software rendering allocates and frees
    /// memory in every rendered frame. Without this setting, that would take 3 ms per frame.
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
            // The system uses a different C library. The game also works without this optimisation.
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
