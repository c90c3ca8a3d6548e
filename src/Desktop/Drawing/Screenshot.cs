/*
 * Copies the window into a temporary texture, reads that back into an image and writes it as a PNG
 * file. Save owns the texture, frame buffer and image and releases them once Write has returned.
 * Write encodes the image in memory and reports whether the file could be written.
 */
using System;
using System.IO;
using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Saves screenshots. Copies the frame buffer first, because a multisampled one can't be read directly.</summary>
internal static unsafe class Screenshot
{
    /// <summary>
    /// The size is in pixels and is both the area copied from the window and the size of the
    /// picture. Must run on the thread that owns the OpenGL context.
    /// </summary>
    public static bool Save(string file, Vector2 size)
    {
        int width = (int)size.X, height = (int)size.Y;
        var copy = new Texture2D
        {
            Id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1),
            Width = width,
            Height = height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        uint frame = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(frame, copy.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        FrameBuffers.Copy(FrameBuffers.Window, frame, 0, 0, width, height, FrameBuffers.Colours);
        Rlgl.DisableFramebuffer();

        Image image = Raylib.LoadImageFromTexture(copy);
        // OpenGL returns the bottom row first, but image files start with the top one.
        Raylib.ImageFlipVertical(ref image);
        // Remove the alpha channel, so that the screenshot is opaque.
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        bool saved = Write(image, file);
        Raylib.UnloadImage(image);
        Rlgl.UnloadFramebuffer(frame);
        // The frame buffer doesn't own its colour texture, so this is freed separately.
        Rlgl.UnloadTexture(copy.Id);
        return saved;
    }

    private static bool Write(Image image, string file)
    {
        int length = 0;
        fixed (byte* png = ".png\0"u8)
        {
            byte* bytes = (byte*)Raylib.ExportImageToMemory(image, (sbyte*)png, &length);
            try
            {
                File.WriteAllBytes(file, new ReadOnlySpan<byte>(bytes, length));
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // A full disk, missing folder or denied access is logged and returned as false.
                // Other exceptions reach the caller.
                EngineLog.Write(LogKind.Error, $"The screenshot can't be saved: {e.Message}");
                return false;
            }
            finally
            {
                // The encoded bytes are in Raylib's native memory, which the garbage collector
                // doesn't free, so this runs even if writing fails.
                Raylib.MemFree(bytes);
            }
        }
    }
}
