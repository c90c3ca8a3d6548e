/*
 * Turns the live particles into a single mesh with one quad each. MakeRoom allocates the arrays
 * and writes the parts that stay the same, and Build fills in corners and colours when Shape is
 * read after Advance has cleared _isBuilt. Build and Placement must agree on the space: world
 * space if StaysBehind is set, otherwise the object's own.
 */
using System;
using System.Numerics;

namespace Zorva.Engine;

public sealed partial class ParticleSystem
{
    // Otherwise, paths and other flat decoration would hide particles that lie on the ground.
    private const float AboveGround = 0.1f;

    private readonly Mesh _mesh = new() { Name = "Particles" };
    private bool _isBuilt;

    /// <summary>A mesh with a quad for each particle, or null if there are none. Rebuilt on its first use in each frame.</summary>
    public override Mesh? Shape
    {
        get
        {
            if (Count == 0) return null;
            if (!_isBuilt) Build();
            return _mesh;
        }
    }

    internal override Matrix4x4 Placement
    {
        get
        {
            if (StaysBehind) return Matrix4x4.Identity;
            // Takes only the local scale, so scaled parents change neither the size nor the spread
            // of the particles.
            Matrix4x4 placement = Matrix4x4.CreateScale(Transform.LocalScale) * Matrix4x4.CreateFromQuaternion(Transform.Rotation);
            placement.Translation = Transform.Position;
            return placement;
        }
    }

    private void Build()
    {
        _isBuilt = true;
        // The conjugate undoes the rotation that Placement applies later, so the quads still face
        // the camera when the object is turned.
        Quaternion toSpace = StaysBehind ? Quaternion.Identity : Quaternion.Conjugate(Transform.Rotation);
        Transform? camera = Facing == ParticleFacing.Ground ? null : (World.Current.Visible.Single ?? Camera.Main)?.Transform;
        Vector3 right = camera != null ? Vector3.Transform(camera.Right, toSpace) : Vector3.UnitX;
        Vector3 up = camera != null ? Vector3.Transform(camera.Up, toSpace) : Vector3.UnitZ;
        Vector3 forward = camera != null ? Vector3.Transform(camera.Forward, toSpace) : -Vector3.UnitY;
        float nearer = camera != null ? Nearer : Nearer + AboveGround;
        for (int i = 0; i < Count; i++)
        {
            ref readonly Particle particle = ref _particles[i];
            float age = particle.Age / particle.Life;
            Vector3 x = right, y = up;
            if (Facing == ParticleFacing.Path)
            {
                // Drops the part of the velocity along the view direction. A particle flying
                // straight along it gets a zero vector, so its quad shrinks to nothing.
                y = Vectors.Normalise(particle.Velocity - forward * Vector3.Dot(forward, particle.Velocity));
                x = Vector3.Cross(y, forward);
            }
            else if (particle.Turn != 0)
            {
                (float sin, float cos) = MathF.SinCos(particle.Turn);
                (x, y) = (right * cos - up * sin, right * sin + up * cos);
            }
            // Half the size, as the corners lie on both sides of the centre: size 0.2 at a curve
            // value of 0.5 gives 0.05.
            float half = particle.Size * (SizeOverLife?.At(age) ?? 1) / 2;
            x *= half * Stretch.X;
            y *= half * Stretch.Y;
            Span<Vector3> corners = _mesh.Vertices.AsSpan(i * 4, 4);
            Vector3 at = particle.At - forward * nearer;
            // The corner order must match the Uv and Triangles written by MakeRoom.
            corners[0] = at - x - y;
            corners[1] = at - x + y;
            corners[2] = at + x + y;
            corners[3] = at + x - y;
            _mesh.Colors.AsSpan(i * 4, 4).Fill(ColorOverLife.At(age));
        }
        // The arrays have room for Limit particles, but only the first Count are current: 3
        // particles use 12 vertices and 18 indices.
        _mesh.Use(Count * 4, Count * 6);
    }

    /// <summary>Allocates memory for the maximum number of particles in advance, so that playing the effect doesn't allocate.</summary>
    private void MakeRoom()
    {
        // The arrays never shrink. After Limit is raised, the next emission enlarges them and
        // keeps the live particles.
        if (_particles.Length >= Limit) return;
        Array.Resize(ref _particles, Limit);
        _mesh.Vertices = new Vector3[Limit * 4];
        _mesh.Normals = new Vector3[Limit * 4];
        _mesh.Colors = new Color[Limit * 4];
        _mesh.Uv = new Vector2[Limit * 4];
        _mesh.Triangles = new int[Limit * 6];
        _mesh.Normals.AsSpan().Fill(Vector3.UnitY);
        for (int i = 0; i < Limit; i++)
        {
            new ReadOnlySpan<Vector2>([new(0, 1), new(0, 0), new(1, 0), new(1, 1)]).CopyTo(_mesh.Uv.AsSpan(i * 4));
            int first = i * 4;
            new ReadOnlySpan<int>([first, first + 1, first + 2, first, first + 2, first + 3]).CopyTo(_mesh.Triangles.AsSpan(i * 6));
        }
    }
}
