using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Looks from the sun at the part of the ground that a camera shows.</summary>
internal static class ShadowView
{
    // Shadows fall on what lies between these heights, and no farther from the camera than that.
    private const float Lowest = -1;
    private const float Highest = 6;
    private const float Farthest = 60;

    // Between the sun and what the camera shows, so far away things still throw shadows into the picture.
    private const float Margin = 15;

    // The horizon may lie between the lower and the upper edge of the screen, so a few rows between them count too.
    private const int Rows = 5;

    public static void Aim(View shadows, Camera camera, Light sun)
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

        // The picture keeps its size while the camera moves a little, and moves by whole pixels: else edges would crawl.
        float size = MathF.Ceiling(MathF.Max(max.X - min.X, max.Y - min.Y) / 4 + 0.5f) * 4;
        float pixel = size / FrameList.ShadowPixels;
        float x = MathF.Round((min.X + max.X) / 2 / pixel) * pixel, y = MathF.Round((min.Y + max.Y) / 2 / pixel) * pixel;
        float near = max.Z + Margin, depth = near - min.Z;
        shadows.Begin(toLight, new Matrix4x4(
            2 / size, 0, 0, 0,
            0, 2 / size, 0, 0,
            0, 0, -2 / depth, 0,
            -2 * x / size, -2 * y / size, 2 * near / depth - 1, 1), -1);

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
