using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Low-poly shapes. They stand on the origin, except for spheres and stars, which are centred there.
/// </summary>
public static class Shapes
{
    /// <param name="taper">The size of the top relative to the bottom.</param>
    public static void Box(MeshBuilder mesh, float width, float height, float depth, float taper) =>
        Prism(mesh, height, taper, Rectangle(width, depth));

    public static void Plane(MeshBuilder mesh, float width, float depth) => Prism(mesh, 0, 1, Rectangle(width, depth));

    /// <summary>
    /// Adds a horizontal sector of a ring (or of a disc, if the inner radius is 0), which extends equally to both sides of the z axis.
    /// </summary>
    public static void Sector(MeshBuilder mesh, int sides, float radius, float innerRadius, float degrees)
    {
        int steps = Math.Max(1, (int)MathF.Round(sides * degrees / 360));
        for (int i = 0; i < steps; i++)
        {
            Vector3 from = Direction(i), to = Direction(i + 1);
            mesh.Face(from * innerRadius, from * radius, to * radius, to * innerRadius);
        }

        Vector3 Direction(int step)
        {
            (float sin, float cos) = MathF.SinCos(((float)step / steps - 0.5f) * degrees * MathF.PI / 180);
            return new(sin, 0, cos);
        }
    }

    /// <summary>Adds a ramp that rises along the z axis.</summary>
    public static void Wedge(MeshBuilder mesh, float width, float height, float depth)
    {
        float x = width / 2, z = depth / 2;
        mesh.Face(new(-x, 0, -z), new(-x, height, z), new(x, height, z), new(x, 0, -z));
        mesh.Face(new(x, 0, z), new(x, height, z), new(-x, height, z), new(-x, 0, z));
        mesh.Face(new(-x, 0, z), new(-x, height, z), new(-x, 0, -z));
        mesh.Face(new(x, 0, -z), new(x, height, z), new(x, 0, z));
        mesh.Face(new(-x, 0, -z), new(x, 0, -z), new(x, 0, z), new(-x, 0, z));
    }

    /// <summary>Adds a prism that stands on the ground. If the height is 0, only the top face is added.</summary>
    /// <param name="outline">The corners (x, z) of the base, clockwise as seen from above.</param>
    public static void Prism(MeshBuilder mesh, float height, float taper, params ReadOnlySpan<Vector2> outline)
    {
        int count = outline.Length;
        Vector3[] lower = new Vector3[count], upper = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            lower[i] = new(outline[i].X, 0, outline[i].Y);
            upper[i] = new(outline[i].X * taper, height, outline[i].Y * taper);
        }
        mesh.Face(upper);
        if (height == 0) return;
        for (int i = 0; i < count; i++)
        {
            int next = (i + 1) % count;
            mesh.Face(lower[i], lower[next], upper[next], upper[i]);
        }
        Array.Reverse(lower);
        mesh.Face(lower);
    }

    /// <summary>Adds a surface of revolution around the vertical axis.</summary>
    /// <param name="line">The profile from bottom to top: points (distance from the axis, height).</param>
    public static void Lathe(MeshBuilder mesh, int sides, params ReadOnlySpan<Vector2> line)
    {
        Vector3[] lower = Ring(line[0], sides);
        if (line[0].X > 0) mesh.Face(Reversed(lower));
        foreach (Vector2 point in line[1..])
        {
            Vector3[] upper = Ring(point, sides);
            for (int i = 0; i < sides; i++)
            {
                int next = (i + 1) % sides;
                mesh.Face(lower[i], lower[next], upper[next], upper[i]);
            }
            lower = upper;
        }
        if (line[^1].X > 0) mesh.Face(lower);
    }

    public static void Sphere(MeshBuilder mesh, int sides, float radius)
    {
        int rows = sides / 2;
        Vector2[] line = new Vector2[rows + 1];
        for (int i = 1; i < rows; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * i / rows);
            line[i] = new(radius * sin, -radius * cos);
        }
        (line[0], line[rows]) = (new(0, -radius), new(0, radius));
        Lathe(mesh, sides, line);
    }

    /// <summary>Adds an upright star that faces along the z axis and is thickest in the middle.</summary>
    public static void Star(MeshBuilder mesh, int points, float radius, float innerRadius, float thickness)
    {
        Vector3 front = new(0, 0, thickness / 2);
        for (int i = 0; i < points * 2; i++)
        {
            Vector3 a = Corner(i), b = Corner(i + 1);
            mesh.Face(front, b, a);
            mesh.Face(-front, a, b);
        }

        Vector3 Corner(int i)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * i / points);
            return new Vector3(sin, cos, 0) * (i % 2 == 0 ? radius : innerRadius);
        }
    }

    private static Vector2[] Rectangle(float width, float depth)
    {
        float x = width / 2, z = depth / 2;
        return [new(-x, -z), new(-x, z), new(x, z), new(x, -z)];
    }

    private static Vector3[] Ring(Vector2 point, int sides)
    {
        Vector3[] ring = new Vector3[sides];
        for (int i = 0; i < sides; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * (i + 0.5f) / sides);
            ring[i] = new(point.X * sin, point.Y, point.X * cos);
        }
        return ring;
    }

    private static Vector3[] Reversed(Vector3[] corners)
    {
        Vector3[] reversed = [.. corners];
        Array.Reverse(reversed);
        return reversed;
    }
}
