using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Numerics;
using System.Threading;

namespace Zorva.Engine;

/// <summary>A backend that runs the game without a window. Uses the system clock, unless <see cref="Clock"/> is set.</summary>
public sealed class NullBackend : IBackend
{
    private double? _clock;
    private double _nextFrame;

    public double Clock
    {
        get => _clock ?? Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
        set => _clock = value;
    }

    public Vector2 ScreenSize { get; set; } = EngineOptions.DesignSize;

    public GraphicsInfo Graphics { get; set; } = new();

    /// <summary>The input events for the next frame.</summary>
    public List<RawInput> Input { get; } = [];

    /// <summary>All sounds played so far. Tests may clear the list.</summary>
    public List<SilentSound> Sounds { get; } = [];

    /// <summary>Called when the game copies a texture.</summary>
    public Action<Texture, RenderTexture?, Material?, int>? Copied { get; set; }

    /// <summary>
    /// Called when the game renders cameras into a texture. Receives what would be drawn, because this backend draws nothing.
    /// </summary>
    public Action<FrameList>? Rendered { get; set; }

    public void Collect(List<RawInput> events)
    {
        events.AddRange(Input);
        Input.Clear();
    }

    public void Draw(FrameList frame)
    {
        if (_clock != null) return;
        double now = Clock;
        if (_nextFrame > now) Thread.Sleep(TimeSpan.FromSeconds(_nextFrame - now));
        _nextFrame = Math.Max(_nextFrame, now) + 1.0 / Time.TargetFrameRate;
    }

    public void Render(FrameList scene) => Rendered?.Invoke(scene);

    public void Copy(Texture picture, RenderTexture? target, Material? material, int pass) => Copied?.Invoke(picture, target, material, pass);

    public void Fill(RenderTexture picture, Color colour) { }

    public ISound? Play(AudioClip clip, bool loops)
    {
        SilentSound sound = new(clip, loops);
        Sounds.Add(sound);
        return sound;
    }

    public void Dispose() { }
}
