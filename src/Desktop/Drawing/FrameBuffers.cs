using System;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Zorva.Desktop;

/// <summary>OpenGL functions for frame buffers. Raylib lacks these, or has only slower versions.</summary>
internal static partial class FrameBuffers
{
    public const uint Window = 0;
    public const int Colours = 0x4000, Depths = 0x100;

    private const int Stencils = 0x400, Multisample = 0x809D;
    private const uint ReadTarget = 0x8CA8, DrawTarget = 0x8CA9;

    /// <summary>Clears the colours and depth values of the current frame buffer.</summary>
    public static void Clear()
    {
        // Also clear the stencil values, although they are unused. They share memory with the depth values, and clearing only the depth
        // values would take a sixth of the frame time.
        if (OperatingSystem.IsLinux()) Clear(Colours | Depths | Stencils);
        else Rlgl.ClearScreenBuffers();
    }

    /// <summary>
    /// Enables or disables antialiasing on Linux. It is expensive, so it should be disabled for everything that doesn't need it.
    /// </summary>
    public static void SmoothEdges(bool smooth)
    {
        if (!OperatingSystem.IsLinux()) return;
        if (smooth) Enable(Multisample);
        else Disable(Multisample);
    }

    /// <summary>
    /// Copies a rectangle to the same position in another frame buffer, which then becomes the current one. Coordinates are in pixels,
    /// starting at the lower left.
    /// </summary>
    /// <param name="values">What to copy: <see cref="Colours"/> or <see cref="Depths"/>.</param>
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

    // Declared here because the declaration in Raylib-cs lacks the parameters.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Copy(int fromLeft, int fromBottom, int fromRight, int fromTop, int toLeft, int toBottom, int toRight, int toTop, int values);
}
