using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>The platform layer: provides a clock, a window, input and sound to the engine.</summary>
public interface IBackend : IDisposable
{
    /// <summary>A monotonic clock in seconds, with an arbitrary starting point.</summary>
    double Clock { get; }

    /// <summary>The window's size in pixels.</summary>
    Vector2 ScreenSize { get; }

    GraphicsInfo Graphics { get; }

    /// <summary>Appends all new input events to the given list, oldest first.</summary>
    void Collect(List<RawInput> events);

    /// <summary>Draws a frame in the window, then waits until the next one is due according to <see cref="Time.TargetFrameRate"/>.</summary>
    void Draw(FrameList frame);

    /// <summary>Immediately renders the views into their target textures.</summary>
    void Render(FrameList scene);

    /// <summary>Copies a texture to <paramref name="target"/>, or to the window if that is null, optionally through a material's shader.</summary>
    /// <param name="pass">The shader's pass, or -1 for all.</param>
    void Copy(Texture picture, RenderTexture? target, Material? material, int pass);

    void Fill(RenderTexture picture, Color colour);

    /// <summary>Plays a clip. Returns null if it can't be played.</summary>
    ISound? Play(AudioClip clip, bool loops);
}
