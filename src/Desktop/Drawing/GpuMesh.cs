using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>A mesh as one run of triangle corners, so that its size has no limit and each face can have its own normal.</summary>
internal sealed unsafe class GpuMesh : GpuObject
{
    private readonly int _version;
    private readonly uint _array;
    private readonly uint _buffer;

    private GpuMesh(Mesh mesh)
    {
        _version = mesh.Version;
        var corners = new Corner[mesh.Triangles.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            MeshCorner corner = mesh.Corner(i);
            corners[i] = new Corner(corner.Position, corner.Normal, corner.Uv, Pixels.Pack(corner.Color));
        }
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        fixed (Corner* data = corners) _buffer = Rlgl.LoadVertexBuffer(data, corners.Length * sizeof(Corner), false);
        uint index = 0;
        int offset = 0;
        foreach ((int count, int type, int size) in stackalloc[] { (3, Rlgl.FLOAT, 4), (3, Rlgl.FLOAT, 4), (2, Rlgl.FLOAT, 4), (4, Rlgl.UNSIGNED_BYTE, 1) })
        {
            Rlgl.SetVertexAttribute(index, count, type, type == Rlgl.UNSIGNED_BYTE, sizeof(Corner), offset);
            Rlgl.EnableVertexAttribute(index++);
            offset += count * size;
        }
    }

    public static GpuMesh Of(Mesh mesh)
    {
        if (mesh.Uploaded is GpuMesh uploaded && uploaded._version == mesh.Version) return uploaded;
        uploaded = new GpuMesh(mesh);
        mesh.Uploaded = uploaded;
        return uploaded;
    }

    public void Use() => Rlgl.EnableVertexArray(_array);

    protected override void Free()
    {
        Rlgl.UnloadVertexArray(_array);
        Rlgl.UnloadVertexBuffer(_buffer);
    }

    private readonly record struct Corner(Vector3 Position, Vector3 Normal, Vector2 Uv, uint Colour);
}
