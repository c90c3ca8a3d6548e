using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zorva.Desktop;

/// <summary>ALSA, the sound system of most Linux distributions.</summary>
internal static unsafe partial class SoundLibrary
{
    /// <summary>
    /// Disables ALSA's own error messages. Without a sound card, it would print dozens of lines, although Raylib already logs a warning.
    /// </summary>
    public static void Silence()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetErrorHandler(&Ignore);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // ALSA isn't installed, so there are no messages to disable.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format)
    {
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetErrorHandler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);
}
