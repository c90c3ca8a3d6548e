using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Numerics;
using System.Threading;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>The game's window.</summary>
internal sealed class Window : IBackend
{
    // The interval at which input is polled while the game waits for the next rendered frame.
    private const double PollSeconds = 0.002;

    private const double MaxResizeSeconds = 0.1;

    private const int MinimisedFrameRate = 20;

    private const int MinWidth = 480, MinHeight = 270;

    private readonly XServer? _server = XServer.Open();
    private readonly WindowInput _input;
    private readonly WindowPlace _place;
    private readonly SoundDevice _sounds;
    private readonly SceneDrawer _scene;
    private readonly ScreenDrawer _screen;
    private double _nextFrame;
    private (string File, int Frame, bool Closes)? _picture;

    public Window(string title, Vector2 size)
    {
        (_input, _place) = (new(_server), new(_server));
        CLibrary.KeepMemory();
        LibraryLog.Listen();
        // If OpenGL renders in software on a CPU with few cores, antialiasing would take more than half of the frame time.
        IsAntialiased = Environment.ProcessorCount > 4 || _server?.HasSoftwareRenderer() != true;
        Raylib.SetConfigFlags((IsAntialiased ? ConfigFlags.Msaa4xHint : 0) | ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow((int)size.X, (int)size.Y, title);
        if (!Raylib.IsWindowReady()) throw new PlatformNotSupportedException("The window couldn't be opened. See the messages above.");
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(MinWidth, MinHeight);
        WindowPlace.Centre(size);
        Graphics = LibraryLog.Graphics;
        // Only log warnings from now on. Otherwise, Raylib would log several lines for every sound.
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        _sounds = new SoundDevice();
        _scene = new SceneDrawer();
        _screen = new ScreenDrawer();
        // The window has its final size now, but OpenGL only resizes the frame buffer with the next swap. Without a swap here, the first
        // rendered frame, which stays visible while the game loads, would have the wrong size.
        _input.Poll();
        Measure();
        Raylib.SwapScreenBuffer();
    }

    public double Clock => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    private static Vector2 RenderSize => new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>The window's size in pixels. It never changes while a frame is being rendered.</summary>
    public Vector2 ScreenSize { get; private set; }

    public GraphicsInfo Graphics { get; }

    /// <summary>Whether the window uses antialiasing if the display supports it.</summary>
    public bool IsAntialiased { get; }

    /// <summary>False while a requested screenshot is pending, or if saving it failed.</summary>
    public bool ScreenshotSaved { get; private set; } = true;

    public void Collect(List<RawInput> events)
    {
        _input.Poll();
        _input.Take(events);
        foreach (RawInput e in events)
        {
            if (e.Kind == RawInputKind.KeyDown && e.Id == (int)EngineOptions.FullScreenKey) ToggleFullScreen();
        }
        _place.Follow();
        Measure();
    }

    private void ToggleFullScreen()
    {
        Vector2 size = RenderSize;
        _place.Toggle();
        // Wait until the desktop has resized the window. A frame that is rendered earlier would only fill a corner of it.
        for (double end = Clock + MaxResizeSeconds; RenderSize == size && Clock < end; _input.Poll()) Thread.Sleep(TimeSpan.FromSeconds(PollSeconds));
    }

    private void Measure()
    {
        // Keep the last size while the window is minimised, because its size may then be 0.
        if (RenderSize is { X: > 0, Y: > 0 } size) ScreenSize = size;
    }

    public void Draw(FrameList frame)
    {
        GpuObject.FreeUnused();
        if (!_input.IsMinimised || frame.Prepares || _picture?.Frame <= Time.Frame) Show(frame);
        _input.Poll();
        _sounds.Update();
        WaitForNextFrame();
    }

    private void Show(FrameList frame)
    {
        _scene.Draw(frame, ScreenSize, covers: true);
        _screen.Draw(frame.Screen, ScreenSize);
        if (_picture is { } picture && picture.Frame <= Time.Frame)
        {
            ScreenshotSaved = Screenshot.Save(picture.File, ScreenSize);
            _picture = null;
            if (picture.Closes) _input.Close();
        }
        Raylib.SwapScreenBuffer();
    }

    /// <summary>Saves a screenshot as soon as the given frame has been rendered.</summary>
    /// <param name="frame">The number of the frame, counted since the start of the game.</param>
    /// <param name="closes">Whether to close the window afterwards.</param>
    public void SaveScreenshot(string file, int frame, bool closes = true) => (_picture, ScreenshotSaved) = ((file, frame, closes), false);

    public void Render(FrameList scene) => _scene.Draw(scene, ScreenSize, covers: false);

    public void Copy(Texture picture, RenderTexture? target, Material? material, int pass)
    {
        if (target != null) Rlgl.EnableFramebuffer(GpuRenderTexture.Of(target).Buffer);
        Vector2 size = target == null ? ScreenSize : new(target.Width, target.Height);
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
        ImageProgram.Copy(picture, target, material, pass);
        Rlgl.DisableFramebuffer();
    }

    public void Fill(RenderTexture picture, Color colour)
    {
        Rlgl.EnableFramebuffer(GpuRenderTexture.Of(picture).Buffer);
        uint bytes = Pixels.Pack(colour);
        Rlgl.ClearColor((byte)bytes, (byte)(bytes >> 8), (byte)(bytes >> 16), (byte)(bytes >> 24));
        FrameBuffers.Clear();
        Rlgl.DisableFramebuffer();
    }

    public ISound? Play(AudioClip clip, bool loops) => _sounds.Play(clip, loops);

    public void Dispose()
    {
        _sounds.Dispose();
        _server?.Dispose();
        Raylib.CloseWindow();
    }

    private void WaitForNextFrame()
    {
        // Run at a low frame rate while the window is minimised. The game can't pause, because an online battle continues.
        bool isMinimised = _input.IsMinimised;
        double frame = 1.0 / (isMinimised ? MinimisedFrameRate : Time.TargetFrameRate);
        for (double left = _nextFrame - Clock; left > 0; left = _nextFrame - Clock)
        {
            Thread.Sleep(TimeSpan.FromSeconds(isMinimised ? left : Math.Min(left, PollSeconds)));
            _input.Poll();
            _sounds.Update();
        }
        // After a slow frame, continue at the normal rate instead of rendering the next frames faster to catch up.
        _nextFrame = Math.Max(_nextFrame, Clock - frame) + frame;
    }
}
