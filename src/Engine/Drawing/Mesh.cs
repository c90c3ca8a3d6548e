using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>A triangle's corner with all its vertex attributes.</summary>
public readonly record struct MeshCorner(Vector3 Position, Vector3 Normal, Vector2 Uv, Color Color);

/// <summary>
/// A triangle mesh. Front faces are clockwise. The arrays can be set in any order; after modifying an array in place, call
/// <see cref="MarkChanged"/>.
/// </summary>
public sealed class Mesh : Asset
{
    private int? _vertexCount;
    private int? _cornerCount;
    private Bounds? _bounds;
    private bool? _isWhole;

    public Vector3[] Vertices { get; set => Change(ref field, value); } = [];

    /// <summary>The vertex normals. If empty, flat shading is used.</summary>
    public Vector3[] Normals { get; set => Change(ref field, value); } = [];

    public Vector2[] Uv { get; set => Change(ref field, value); } = [];

    /// <summary>The vertex colours. If empty, all are white.</summary>
    public Color[] Colors { get; set => Change(ref field, value); } = [];

    public int[] Triangles { get; set => Change(ref field, value); } = [];

    /// <summary>The index in <see cref="Triangles"/> where each submesh starts. Each submesh has its own material.</summary>
    public int[] PartStarts { get; set => Change(ref field, value); } = [0];

    /// <summary>The number of vertices in use.</summary>
    public int VertexCount => _vertexCount ?? Vertices.Length;

    /// <summary>The number of entries in <see cref="Triangles"/> that are in use.</summary>
    public int CornerCount => _cornerCount ?? Triangles.Length;

    public Bounds Bounds => _bounds ??= Measure();

    /// <summary>Whether the mesh is valid: for example, all triangles must refer to existing vertices. Invalid meshes aren't drawn.</summary>
    public bool IsWhole => _isWhole ??= Check();

    /// <summary>Increases with every change, so that the graphics backend notices when its copy is outdated.</summary>
    public int Version { get; private set; }

    /// <summary>The graphics backend's data for this mesh.</summary>
    public object? Uploaded { get; set; }

    public void MarkChanged()
    {
        _bounds = null;
        _isWhole = null;
        Version++;
    }

    /// <summary>
    /// Sets how many elements of the arrays are in use, after they have been modified in place. Meshes whose size changes in every frame can
    /// thus reuse their arrays.
    /// </summary>
    public void Use(int vertices, int corners)
    {
        _vertexCount = vertices;
        _cornerCount = corners;
        _bounds = null;
        Version++;
    }

    /// <summary>Returns a submesh's start and length in <see cref="Triangles"/>. If the index is too high, the last submesh is used.</summary>
    public (int First, int Count) Part(int index)
    {
        index = Math.Min(index, PartStarts.Length - 1);
        int end = index + 1 < PartStarts.Length ? PartStarts[index + 1] : CornerCount;
        return (PartStarts[index], Math.Max(0, end - PartStarts[index]));
    }

    /// <summary>Returns the corner at an index of <see cref="Triangles"/>.</summary>
    public MeshCorner Corner(int index)
    {
        int vertex = Triangles[index];
        return new MeshCorner(
            Vertices[vertex],
            Normals.Length > 0 ? Normals[vertex] : FaceNormal(index - index % 3),
            Uv.Length > 0 ? Uv[vertex] : default,
            Colors.Length > 0 ? Colors[vertex] : Color.White);
    }

    private Vector3 FaceNormal(int first)
    {
        Vector3 a = Vertices[Triangles[first]];
        return Vectors.Normalise(Vector3.Cross(Vertices[Triangles[first + 1]] - a, Vertices[Triangles[first + 2]] - a));
    }

    private void Change<T>(ref T[] field, T[] value)
    {
        field = value;
        MarkChanged();
    }

    private bool Check()
    {
        int count = Vertices.Length;
        bool whole = CornerCount % 3 == 0 && PartStarts.Length > 0
            && AreBelow(Triangles, count) && AreBelow(PartStarts, Triangles.Length + 1)
            && Fits(Normals.Length) && Fits(Uv.Length) && Fits(Colors.Length);
        if (!whole) EngineLog.Write(LogKind.Error, $"The mesh \"{Name}\" is not drawn: its triangles, parts, normals, texture places or colours don't fit its {count} vertices.");
        return whole;

        bool Fits(int given) => given == 0 || given == count;
    }

    private static bool AreBelow(int[] indices, int end)
    {
        foreach (int index in indices)
        {
            if (index < 0 || index >= end) return false;
        }
        return true;
    }

    private Bounds Measure()
    {
        if (VertexCount == 0) return default;
        Vector3 min = Vertices[0], max = min;
        foreach (Vector3 vertex in Vertices.AsSpan(0, VertexCount))
        {
            min = Vector3.Min(min, vertex);
            max = Vector3.Max(max, vertex);
        }
        return new Bounds(min, max);
    }
}
