using System;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zorva.Engine;

/// <summary>A submesh that casts a shadow, with its bounding sphere.</summary>
public readonly record struct ShadowCaster(Mesh Mesh, int MeshVersion, int Part, Matrix4x4 World, Vector3 Centre, float Radius)
{
    public override int GetHashCode() => HashCode.Combine(RuntimeHelpers.GetHashCode(Mesh), Part, Centre);
}
