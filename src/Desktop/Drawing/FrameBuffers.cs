using System;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Zorva.Desktop;

/// <summary>What the drawing library can't do, or only slowly, with the buffers that pictures are drawn into.</summary>
internal static partial class FrameBuffers
{
    public const uint Window = 0;
    public const int Colours = 0x4000, Depths = 0x100;

    private const int Stencils = 0x400, Multisample = 0x809D;
    private const uint ReadTarget = 0x8CA8, DrawTarget = 0x8CA9;

    /// <summary>Empties the colours and depths of the buffer in use.</summary>
    public static void Clear()
    {
        // Depths lie among the values of a stencil. Nothing uses that, but without it each pixel is read and mixed: a sixth of a picture's time.
        if (OperatingSystem.IsLinux()) Clear(Colours | Depths | Stencils);
        else Rlgl.ClearScreenBuffers();
    }

    /// <summary>Smooth edges cost time with every triangle, also where it has none that show.</summary>
    public static void SmoothEdges(bool smooth)
    {
        if (!OperatingSystem.IsLinux()) return;
        if (smooth) Enable(Multisample);
        else Disable(Multisample);
    }

    /// <summary>Copies an area, edges in pixels from the lower left, to the same place of another buffer, which is in use afterwards.</summary>
    public static void Copy(uint from, uint to, int left, int bottom, int right, int top, int values)
    {
        Rlgl.BindFramebuffer(ReadTarget, from);
        Rlgl.BindFramebuffer(DrawTarget, to);
        Copy(left, bottom, right, top, left, bottom, right, top, values);
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glClear")]
    private static partial void Clear(int values);

    [LibraryImport("libGL.so.1", EntryPoint = "glEnable")]
    private static partial void Enable(int ability);

    [LibraryImport("libGL.so.1", EntryPoint = "glDisable")]
    private static partial void Disable(int ability);

    // The binding has this one without its parameters.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Copy(int fromLeft, int fromBottom, int fromRight, int fromTop, int toLeft, int toBottom, int toRight, int toTop, int values);
}
