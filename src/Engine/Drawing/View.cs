using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>A camera's view of the scene in one frame, with its draw calls.</summary>
public sealed class View
{
    private readonly Vector4[] _borders = new Vector4[6];
    private readonly List<ImageEffect> _effects = [];
    private int _layers;

    public Matrix4x4 FromWorld { get; private set; }
    public Matrix4x4 Projection { get; private set; }

    /// <summary>The background colour, or null to keep the existing image.</summary>
    public Color? Background { get; private set; }

    /// <summary>The texture to render into, or null for the window.</summary>
    public RenderTexture? Target { get; private set; }

    public DrawQueue Draws { get; } = new();

    /// <summary>Whether the camera has image effects. If so, <see cref="Finish"/> must be called after drawing.</summary>
    public bool HasEffects => _effects.Count > 0;

    /// <summary>
    /// Creates an off-screen view of all loaded meshes and materials. Drawing it once prepares the graphics card for them.
    /// </summary>
    internal static View OfAll()
    {
        View view = new() { FromWorld = Matrix4x4.CreateScale(0), Projection = Matrix4x4.CreateTranslation(0, 0, 2) };
        List<Mesh> meshes = [.. Asset.InMemory.OfType<Mesh>().Where(mesh => mesh.IsWhole)];
        // Shaders with passes are image effects, which don't draw meshes.
        List<Material> materials = [.. Asset.InMemory.OfType<Material>().Where(material => material.Shader is not { Passes: > 0 })];
        int count = meshes.Count == 0 || materials.Count == 0 ? 0 : Math.Max(meshes.Count, materials.Count);
        Renderer renderer = new MeshRenderer();
        for (int i = 0; i < count; i++)
        {
            view.Draws.Add(new DrawCall(meshes[i % meshes.Count], 0, materials[i % materials.Count], Matrix4x4.Identity, false), renderer, 0);
        }
        view.Draws.Sort();
        return view;
    }

    /// <summary>Applies the image effects to the camera's output. The last one writes to <see cref="Target"/>.</summary>
    /// <param name="image">The camera's output. It is returned to the texture pool.</param>
    public void Finish(RenderTexture image)
    {
        for (int i = 0; i < _effects.Count; i++)
        {
            bool last = i == _effects.Count - 1;
            RenderTexture? result = last ? Target : RenderTexture.Take(image.Width, image.Height, 0, image.Format);
            try
            {
                _effects[i].OnImage(image, result);
            }
            catch (Exception e)
            {
                EngineLog.Error(e, _effects[i]);
            }
            image.Release();
            if (!last) image = result!;
        }
    }

    internal void Begin(Camera camera)
    {
        Begin(camera.View, camera.Projection(), camera.Layers);
        Background = camera.Background;
        Target = camera.Target;
        _effects.Clear();
        IReadOnlyList<Component> parts = camera.Owner.Components;
        for (int i = 0; i < parts.Count; i++)
        {
            if (parts[i] is ImageEffect { IsRunning: true } effect) _effects.Add(effect);
        }
    }

    internal void Begin(in Matrix4x4 fromWorld, in Matrix4x4 projection, int layers)
    {
        _layers = layers;
        FromWorld = fromWorld;
        Projection = projection;
        Draws.Clear();

        Matrix4x4 seen = Matrix4x4.Transpose(fromWorld * projection);
        Vector4 w = Row(seen, 3);
        for (int axis = 0; axis < 3; axis++)
        {
            _borders[2 * axis] = Unit(w + Row(seen, axis));
            _borders[2 * axis + 1] = Unit(w - Row(seen, axis));
        }
    }

    /// <summary>Adds a draw call if the camera renders the object's layer and the mesh's bounding sphere is visible.</summary>
    internal void Add(in DrawCall call, Renderer renderer, Vector3 centre, float radius)
    {
        if ((_layers >> renderer.Owner.Layer & 1) != 0 && Sees(centre, radius)) Draws.Add(call, renderer, -Vector3.Transform(centre, FromWorld).Z);
    }

    /// <summary>Returns whether a sphere may be at least partly visible.</summary>
    internal bool Sees(Vector3 centre, float radius)
    {
        foreach (Vector4 border in _borders)
        {
            if (Vector4.Dot(border, new Vector4(centre, 1)) < -radius) return false;
        }
        return true;
    }

    private static Vector4 Row(in Matrix4x4 m, int row) => new(m[row, 0], m[row, 1], m[row, 2], m[row, 3]);

    private static Vector4 Unit(Vector4 border) => border / MathF.Max(new Vector3(border.X, border.Y, border.Z).Length(), 1e-12f);
}
