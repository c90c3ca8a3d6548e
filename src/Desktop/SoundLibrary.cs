using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zorva.Desktop;

/// <summary>ALSA, which plays the sounds on most Linux systems.</summary>
internal static unsafe partial class SoundLibrary
{
    /// <summary>Without a sound card it would write dozens of lines to the terminal. One warning tells what they come to.</summary>
    public static void Silence()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetErrorHandler(&Ignore);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Then it says nothing either.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format)
    {
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetErrorHandler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);
}
