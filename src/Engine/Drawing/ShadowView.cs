using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// What throws shadows, seen from the sun, around the part of the ground that the main camera shows.
/// What stands still comes apart from what moves, so that its picture can be kept.
/// </summary>
public sealed class ShadowView
{
    /// <summary>Pixels on each side of the picture.</summary>
    public const int Pixels = 1536;

    // Shadows fall on what lies between these heights, and no farther from the camera than that.
    private const float Lowest = -1;
    private const float Highest = 6;
    private const float Farthest = 60;

    // Between the sun and what the camera shows, so far away things still throw shadows into the picture.
    private const float Margin = 15;

    // The horizon may lie between the lower and the upper edge of the screen, so a few rows between them count too.
    private const int Rows = 5;

    // The picture follows the camera in steps of this part of its side, which is a whole number of pixels: else edges would crawl.
    private const int Steps = 16;

    // What moves again within so many frames is not worth a new picture of all that stands still.
    private const int FramesToSettle = 30;

    private readonly View _view = new();
    private readonly List<ShadowCaster> _still = [];
    private readonly List<ShadowCaster> _moving = [];
    private Dictionary<ShadowCaster, int> _frames = [];
    private Dictionary<ShadowCaster, int> _framesBefore = [];
    private int _gone;

    /// <summary>From the world into the picture, -1 to 1 on each axis.</summary>
    public Matrix4x4 FromWorld { get; private set; }

    /// <summary>In the scene.</summary>
    public float PixelSize { get; private set; }

    public IReadOnlyList<ShadowCaster> Still => _still;

    public IReadOnlyList<ShadowCaster> Moving => _moving;

    /// <summary>Another one than before: a kept picture of what stands still is out of date.</summary>
    public int Version { get; private set; }

    internal void Begin(Camera camera, Light sun)
    {
        Matrix4x4 before = FromWorld;
        Aim(camera, sun);
        if (FromWorld != before) Version++;
        _gone = _still.Count;
        _still.Clear();
        _moving.Clear();
        (_frames, _framesBefore) = (_framesBefore, _frames);
        _frames.Clear();
    }

    /// <param name="stands">It will not move, so its first frame is as good as any.</param>
    internal void Add(in ShadowCaster caster, bool stands)
    {
        if (!_view.Sees(caster.Centre, caster.Radius)) return;
        int frames = _framesBefore.TryGetValue(caster, out int before) ? before + 1 : stands ? FramesToSettle : 0;
        _frames[caster] = frames;
        (frames < FramesToSettle ? _moving : _still).Add(caster);
        if (frames == FramesToSettle) Version++;
        if (frames > FramesToSettle) _gone--;
    }

    internal void End()
    {
        if (_gone > 0) Version++;
    }

    private void Aim(Camera camera, Light sun)
    {
        Matrix4x4 toLight = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(sun.Transform.Rotation)) * Camera.ToView;
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = 0; i < 2 * Rows; i++)
        {
            Ray ray = camera.ScreenRay(new Vector2(i % 2, i / 2 / (Rows - 1f)) * Device.ScreenSize);
            (float from, float to) = Between(ray);
            Include(ray.Origin + ray.Direction * from);
            Include(ray.Origin + ray.Direction * to);
        }

        // A step larger than needed, and a multiple of four, so that the size also holds while the camera moves.
        float size = MathF.Ceiling(MathF.Max(max.X - min.X, max.Y - min.Y) * Steps / (Steps - 1) / 4) * 4;
        float step = size / Steps;
        float x = MathF.Round((min.X + max.X) / 2 / step) * step, y = MathF.Round((min.Y + max.Y) / 2 / step) * step;
        float near = MathF.Ceiling((max.Z + Margin) / size * 4) * size / 4, far = MathF.Floor(min.Z / size * 4) * size / 4;
        _view.Begin(toLight, new Matrix4x4(
            2 / size, 0, 0, 0,
            0, 2 / size, 0, 0,
            0, 0, -2 / (near - far), 0,
            -2 * x / size, -2 * y / size, 2 * near / (near - far) - 1, 1), -1);
        FromWorld = _view.FromWorld * _view.Projection;
        PixelSize = size / Pixels;

        void Include(Vector3 point)
        {
            point = Vector3.Transform(point, toLight);
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
    }

    // Where a ray enters and leaves the heights that shadows fall on.
    private static (float From, float To) Between(in Ray ray)
    {
        float toHighest = (Highest - ray.Origin.Y) / ray.Direction.Y, toLowest = (Lowest - ray.Origin.Y) / ray.Direction.Y;
        if (!float.IsFinite(toHighest) || !float.IsFinite(toLowest)) return (0, Farthest);
        return (Math.Clamp(MathF.Min(toHighest, toLowest), 0, Farthest), Math.Clamp(MathF.Max(toHighest, toLowest), 0, Farthest));
    }
}
