using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Builds a mesh from flat faces. Faces don't share vertices, so each can have its own colour and normal.</summary>
public sealed class MeshBuilder
{
    // The minimum y of the normal for faces that point up. Steeper faces count as sides.
    private const float LooksUp = 0.6f;

    private readonly List<Vector3> _vertices = [];
    private readonly List<Color> _colours = [];
    private readonly List<int> _triangles = [];

    /// <summary>The transform for faces added from now on.</summary>
    public Matrix4x4 Placement { get; set; } = Matrix4x4.Identity;

    public Color Sides { get; set; } = Color.White;

    /// <summary>The colour for upward-facing faces added from now on. <see cref="Sides"/> applies to all others.</summary>
    public Color Top { get; set; } = Color.White;

    /// <summary>Adds a flat convex face. The corners are in clockwise order, seen from the front.</summary>
    public void Face(params ReadOnlySpan<Vector3> corners)
    {
        int first = _vertices.Count;
        foreach (Vector3 corner in corners) _vertices.Add(Vector3.Transform(corner, Placement));
        // A mirroring transform reverses the winding order.
        int step = Placement.GetDeterminant() < 0 ? -1 : 1;
        Vector3 normal = Vector3.Zero;
        for (int i = 2; i < corners.Length; i++)
        {
            int b = first + (step > 0 ? i - 1 : i), c = first + (step > 0 ? i : i - 1);
            Vector3 area = Vector3.Cross(_vertices[b] - _vertices[first], _vertices[c] - _vertices[first]);
            if (area.LengthSquared() < 1e-12f) continue;
            normal += area;
            _triangles.AddRange([first, b, c]);
        }
        Color colour = Vectors.Normalise(normal).Y > LooksUp ? Top : Sides;
        for (int i = 0; i < corners.Length; i++) _colours.Add(colour);
    }

    public Mesh ToMesh() => new() { Vertices = [.. _vertices], Colors = [.. _colours], Triangles = [.. _triangles] };
}
