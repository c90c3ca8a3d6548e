using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Forwards Raylib's warnings and errors to the log, and extracts the name of the graphics card from its messages.</summary>
internal static unsafe class LibraryLog
{
    // These errors mean that OpenGL isn't available. The game exits at once, because Raylib would crash right after reporting them.
    private static readonly string[] s_noGraphics = ["GLFW: Error: 65542 ", "GLFW: Error: 65543 ", "GLFW: Error: 65545 "];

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
            if (!Raylib.IsWindowReady() && Array.Exists(s_noGraphics, text.StartsWith)) End();
            return;
        }
        Read(text, "> Vendor:", ref s_vendor);
        Read(text, "> Renderer:", ref s_renderer);
        Read(text, "> Version:", ref s_version);
    }

    private static void End()
    {
        Console.Error.WriteLine("The game needs OpenGL 3.3, which this display doesn't support. Try updating the graphics driver.");
        Environment.Exit(2);
    }

    private static void Read(string line, string label, ref string value)
    {
        int at = line.IndexOf(label, StringComparison.Ordinal);
        if (at >= 0) value = line[(at + label.Length)..].Trim();
    }
}
