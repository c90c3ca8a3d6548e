using System;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Zorva.Desktop;

/// <summary>OpenGL functions for frame buffers that Raylib lacks or implements inefficiently.</summary>
internal static partial class FrameBuffers
{
    public const uint Window = 0;
    public const int Colours = 0x4000, Depths = 0x100;

    private const int Stencils = 0x400, Multisample = 0x809D;
    private const uint ReadTarget = 0x8CA8, DrawTarget = 0x8CA9;

    /// <summary>Clears colour and depth of the current frame buffer.</summary>
    public static void Clear()
    {
        // Depth and stencil values share memory. Clearing only the depth would read and modify every pixel, which takes a sixth of
        // the time of a rendered frame, so this clears the unused stencil, too.
        if (OperatingSystem.IsLinux()) Clear(Colours | Depths | Stencils);
        else Rlgl.ClearScreenBuffers();
    }

    /// <summary>Enables or disables antialiasing, which slows down every triangle.</summary>
    public static void SmoothEdges(bool smooth)
    {
        if (!OperatingSystem.IsLinux()) return;
        if (smooth) Enable(Multisample);
        else Disable(Multisample);
    }

    /// <summary>Copies a rectangle to the same position in another frame buffer, which becomes the current one. Coordinates are pixels from the lower left.</summary>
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

    // Raylib-cs declares this function without its parameters.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Copy(int fromLeft, int fromBottom, int fromRight, int fromTop, int toLeft, int toBottom, int toRight, int toTop, int values);
}
