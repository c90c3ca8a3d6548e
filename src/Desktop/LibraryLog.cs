using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Passes on the warnings of the drawing library, and reads from its report what draws the game.</summary>
internal static unsafe class LibraryLog
{
    private static string s_vendor = "", s_renderer = "", s_version = "";

    public static GraphicsInfo Graphics => new()
    {
        Name = s_renderer,
        Vendor = s_vendor,
        Version = "OpenGL ES 3 as " + s_version,
        Display = (Raylib.GetMonitorWidth(Raylib.GetCurrentMonitor()), Raylib.GetMonitorHeight(Raylib.GetCurrentMonitor())),
    };

    public static void Listen() => Raylib.SetTraceLogCallback(&Take);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Take(int level, sbyte* format, sbyte* arguments)
    {
        string text = Logging.GetLogMessage((nint)format, (nint)arguments);
        if (level >= (int)TraceLogLevel.Warning)
        {
            EngineLog.Write(level == (int)TraceLogLevel.Warning ? LogKind.Warning : LogKind.Error, text);
            return;
        }
        Read(text, "> Vendor:", ref s_vendor);
        Read(text, "> Renderer:", ref s_renderer);
        Read(text, "> Version:", ref s_version);
    }

    private static void Read(string line, string label, ref string value)
    {
        int at = line.IndexOf(label, StringComparison.Ordinal);
        if (at >= 0) value = line[(at + label.Length)..].Trim();
    }
}
