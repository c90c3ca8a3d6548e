using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>What the engine layer needs of the machine: a clock, a window, input.</summary>
public interface IBackend : IDisposable
{
    /// <summary>Real time in seconds, from any starting point.</summary>
    double Clock { get; }

    /// <summary>Size of the window in pixels.</summary>
    Vector2 ScreenSize { get; }

    GraphicsInfo Graphics { get; }

    /// <summary>Adds what the player did since the last call, in its order.</summary>
    void Collect(List<RawInput> events);

    /// <summary>Shows the frame, and waits until the next one is due by <see cref="Time.TargetFrameRate"/>.</summary>
    void Draw(FrameList frame);

    /// <summary>Draws what the frame's views see into their targets, at once.</summary>
    void Render(FrameList scene);

    /// <summary>Copies a picture into another or, without one, onto the window: plain, or through the passes of a material.</summary>
    /// <param name="pass">-1: all.</param>
    void Copy(Texture picture, RenderTexture? target, Material? material, int pass);

    void Fill(RenderTexture picture, Color colour);

    /// <summary>Starts a clip; none where nothing can play it.</summary>
    ISound? Play(AudioClip clip, bool loops);
}
