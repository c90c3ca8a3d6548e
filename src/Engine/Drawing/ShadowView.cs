using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// The view for the shadow map: the shadow casters as seen from the sun, around the area visible to the main camera. Static objects are
/// kept separately, so that their part of the shadow map can be cached.
/// </summary>
public sealed class ShadowView
{
    /// <summary>The shadow map's width and height in pixels.</summary>
    public const int Pixels = 1536;

    // Shadows are only visible on surfaces between the heights Lowest and Highest, up to the distance Farthest from the camera.
    private const float Lowest = -1;
    private const float Highest = 6;
    private const float Farthest = 60;

    // Objects outside the visible area also cast shadows into it if they are at most this far away, in the direction of the sun. In world
    // units.
    private const float Margin = 15;

    // The number of screen rows that are sampled to find the visible part of the scene. The screen's corners alone aren't enough if the
    // horizon is visible.
    private const int Rows = 5;

    // The shadow map follows the camera in steps of 1/16 of its size. As this is a whole number of pixels, shadow edges don't shimmer.
    private const int Steps = 16;

    // An object counts as static if it hasn't moved for this many frames. Shadows of static objects are cached, and all of them are redrawn
    // when another object becomes static. With a lower number, this would happen too often.
    private const int FramesToSettle = 30;

    private readonly View _view = new();
    private readonly List<ShadowCaster> _still = [];
    private readonly List<ShadowCaster> _moving = [];
    private Dictionary<ShadowCaster, int> _frames = [];
    private Dictionary<ShadowCaster, int> _framesBefore = [];
    private int _gone;

    /// <summary>The transform from world space to the shadow map's clip space.</summary>
    public Matrix4x4 FromWorld { get; private set; }

    /// <summary>The size of a shadow map pixel in world units.</summary>
    public float PixelSize { get; private set; }

    public IReadOnlyList<ShadowCaster> Still => _still;

    public IReadOnlyList<ShadowCaster> Moving => _moving;

    /// <summary>Changes whenever the cached shadows of static objects must be redrawn.</summary>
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

    /// <param name="stands">True if the object never moves. It then counts as static from its first frame on.</param>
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

        // Leave a margin of one step, because the next lines round the position to whole steps. Round the size up to a multiple of four
        // units, so that it stays constant while the camera moves.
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

    // Returns the distances at which a ray enters and leaves the height range in which shadows are received.
    private static (float From, float To) Between(in Ray ray)
    {
        float toHighest = (Highest - ray.Origin.Y) / ray.Direction.Y, toLowest = (Lowest - ray.Origin.Y) / ray.Direction.Y;
        if (!float.IsFinite(toHighest) || !float.IsFinite(toLowest)) return (0, Farthest);
        return (Math.Clamp(MathF.Min(toHighest, toLowest), 0, Farthest), Math.Clamp(MathF.Max(toHighest, toLowest), 0, Farthest));
    }
}
