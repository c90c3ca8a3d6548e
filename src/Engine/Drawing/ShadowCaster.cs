using System;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Zorva.Engine;

/// <summary>A part of a mesh that throws a shadow, and a ball that holds it.</summary>
public readonly record struct ShadowCaster(Mesh Mesh, int MeshVersion, int Part, Matrix4x4 World, Vector3 Centre, float Radius)
{
    public override int GetHashCode() => HashCode.Combine(RuntimeHelpers.GetHashCode(Mesh), Part, Centre);
}
