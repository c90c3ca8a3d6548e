using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Finds what a ray meets. The box around its mesh stands for the shape of a thing.</summary>
public static class RayCast
{
    /// <summary>The nearest thing that is shown.</summary>
    public static Renderer? First(Ray ray) => First(ray, -1, out _);

    /// <param name="layers">Those that count, a bit for each.</param>
    /// <param name="distance">How far it is; endless when there is none.</param>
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

    /// <summary>Whether the ray meets the thing, also behind others.</summary>
    public static bool Hits(Ray ray, Renderer renderer) => Distance(ray, renderer) != null;

    private static float? Distance(Ray ray, Renderer renderer)
    {
        if (renderer is ParticleSystem || renderer.Shape is not { } mesh) return null;
        Matrix4x4 toLocal = renderer.Transform.WorldToLocal;
        Vector3 origin = Vector3.Transform(ray.Origin, toLocal);
        Vector3 direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (direction == Vector3.Zero) return null;

        // Where the ray passes the two planes of each axis.
        Vector3 a = (mesh.Bounds.Min - origin) / direction;
        Vector3 b = (mesh.Bounds.Max - origin) / direction;
        Vector3 ins = Vector3.Min(a, b), outs = Vector3.Max(a, b);
        float enters = MathF.Max(0, MathF.Max(ins.X, MathF.Max(ins.Y, ins.Z)));
        float leaves = MathF.Min(outs.X, MathF.Min(outs.Y, outs.Z));
        return enters <= leaves ? enters : null;
    }
}
