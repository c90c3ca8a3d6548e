using System.Buffers;
using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>
/// A mesh in graphics memory. It has no index buffer, because each triangle has its own normals, and 16-bit indices would limit the number
/// of vertices.
/// </summary>
internal sealed unsafe class GpuMesh : GpuObject
{
    private readonly uint _array;
    private readonly uint _buffer;
    private readonly int _capacity;
    private int _version;

    private GpuMesh(int corners)
    {
        _capacity = corners;
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _buffer = Rlgl.LoadVertexBuffer(null, corners * sizeof(Corner), false);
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
        var uploaded = mesh.Uploaded as GpuMesh;
        if (uploaded?._version == mesh.Version) return uploaded;
        // Reuse the buffer if it is large enough, because some meshes change in every rendered frame.
        if (uploaded == null || uploaded._capacity < mesh.Triangles.Length) mesh.Uploaded = uploaded = new GpuMesh(mesh.Triangles.Length);
        uploaded.Fill(mesh);
        return uploaded;
    }

    public void Use() => Rlgl.EnableVertexArray(_array);

    protected override void Free()
    {
        Rlgl.UnloadVertexArray(_array);
        Rlgl.UnloadVertexBuffer(_buffer);
    }

    private void Fill(Mesh mesh)
    {
        _version = mesh.Version;
        int count = mesh.CornerCount;
        Corner[] corners = ArrayPool<Corner>.Shared.Rent(count);
        for (int i = 0; i < count; i++)
        {
            MeshCorner corner = mesh.Corner(i);
            corners[i] = new Corner(corner.Position, corner.Normal, corner.Uv, Pixels.Pack(corner.Color));
        }
        fixed (Corner* data = corners) Rlgl.UpdateVertexBuffer(_buffer, data, count * sizeof(Corner), 0);
        ArrayPool<Corner>.Shared.Return(corners);
    }

    private readonly record struct Corner(Vector3 Position, Vector3 Normal, Vector2 Uv, uint Colour);
}
