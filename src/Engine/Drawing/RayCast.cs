using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Finds renderers hit by a ray, using the bounding boxes of their meshes.</summary>
public static class RayCast
{
    /// <summary>Returns the nearest visible renderer hit by the ray, or null.</summary>
    public static Renderer? First(Ray ray) => First(ray, -1, out _);

    /// <param name="layers">The layers to check, as a bit mask.</param>
    /// <param name="distance">Receives the distance, or infinity if nothing was hit.</param>
    public static Renderer? First(Ray ray, int layers, out float distance)
    {
        Renderer? first = null;
        distance = float.PositiveInfinity;
        foreach (Renderer renderer in World.Current.Visible.Renderers)
        {
            if ((layers >> renderer.Owner.Layer & 1) == 0 || Distance(ray, renderer) is not { } found || found >= distance) continue;
            distance = found;
            first = renderer;
        }
        return first;
    }

    /// <summary>Returns whether the ray hits the given renderer, even if others are in front of it.</summary>
    public static bool Hits(Ray ray, Renderer renderer) => Distance(ray, renderer) != null;

    private static float? Distance(Ray ray, Renderer renderer)
    {
        if (renderer is ParticleSystem || renderer.Shape is not { } mesh) return null;
        Matrix4x4 toLocal = renderer.Transform.WorldToLocal;
        Vector3 origin = Vector3.Transform(ray.Origin, toLocal);
        Vector3 direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (direction == Vector3.Zero) return null;

        // Slab test: the distances at which the ray crosses the box's two planes on each axis.
        Vector3 a = (mesh.Bounds.Min - origin) / direction;
        Vector3 b = (mesh.Bounds.Max - origin) / direction;
        Vector3 ins = Vector3.Min(a, b), outs = Vector3.Max(a, b);
        float enters = MathF.Max(0, MathF.Max(ins.X, MathF.Max(ins.Y, ins.Z)));
        float leaves = MathF.Min(outs.X, MathF.Min(outs.Y, outs.Z));
        return enters <= leaves ? enters : null;
    }
}
