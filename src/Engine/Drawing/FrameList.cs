using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Everything to draw in a rendered frame: the scene through each camera, then the 2D drawings on top.</summary>
public sealed class FrameList : IFrameModule
{
    private readonly List<View> _views = [];
    private readonly List<View> _pool = [];
    private readonly ShadowView _shadows = new();
    private bool _prepares;

    /// <summary>The cameras' views, in drawing order.</summary>
    public IReadOnlyList<View> Views => _views;

    public Light? Sun { get; private set; }

    /// <summary>The shadow map's view, or null if there is no sun that casts shadows.</summary>
    public ShadowView? Shadows { get; private set; }

    public Painter2D Screen { get; } = new();

    /// <summary>
    /// Whether this is the frame requested by <see cref="Prepare"/>, which must be rendered even if the window isn't visible.
    /// </summary>
    public bool Prepares { get; private set; }

    /// <summary>
    /// Draws all loaded meshes, textures and shaders off-screen in the next frame. Otherwise, the game would stutter when they are first
    /// used.
    /// </summary>
    public void Prepare() => _prepares = true;

    ModulePhase IFrameModule.Phase => ModulePhase.Cameras;

    void IFrameModule.Run(float delta) => Collect(World.Current.Visible);

    /// <summary>Collects what all cameras in the scene see.</summary>
    internal void Collect(VisibleComponents visible)
    {
        Screen.Clear();
        visible.Cameras.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        _views.Clear();
        foreach (Camera camera in visible.Cameras) See(camera);
        Fill(visible, null);
        (Prepares, _prepares) = (_prepares, false);
        if (Prepares) _views.Add(View.OfAll());
    }

    /// <summary>Collects what a single camera sees. Keeps the 2D drawings that the list already contains.</summary>
    internal void Collect(VisibleComponents visible, Camera camera)
    {
        _views.Clear();
        See(camera);
        Fill(visible, camera);
    }

    private void See(Camera camera)
    {
        if (_pool.Count == _views.Count) _pool.Add(new View());
        View view = _pool[_views.Count];
        view.Begin(camera);
        _views.Add(view);
    }

    /// <param name="main">The camera for which to calculate shadows, or null for the main camera.</param>
    private void Fill(VisibleComponents visible, Camera? main)
    {
        Sun = visible.Lights.Count > 0 ? visible.Lights[^1] : null;
        Shadows = null;
        if (Sun is { CastsShadows: true } && (main ?? Camera.Main) is { } camera)
        {
            Shadows = _shadows;
            _shadows.Begin(camera, Sun);
        }

        foreach (Renderer renderer in visible.Renderers)
        {
            if (renderer.Shape is { IsWhole: true } mesh) AddParts(renderer, mesh);
        }

        foreach (View view in _views) view.Draws.Sort();
        Shadows?.End();
    }

    private void AddParts(Renderer renderer, Mesh mesh)
    {
        Matrix4x4 world = renderer.Placement;
        for (int part = 0; part < renderer.SharedMaterials.Length; part++)
        {
            if (renderer.SharedMaterials[part] is { } material) Add(new DrawCall(mesh, part, material, world, renderer.ReceivesShadow), renderer);
        }
    }

    private void Add(in DrawCall call, Renderer renderer)
    {
        Bounds bounds = call.Mesh.Bounds;
        Vector3 centre = Vector3.Transform(bounds.Centre, call.World);
        float radius = bounds.Size.Length() / 2 * LargestScale(call.World);
        foreach (View view in _views) view.Add(call, renderer, centre, radius);
        if (renderer.CastsShadow) Shadows?.Add(new ShadowCaster(call.Mesh, call.Mesh.Version, call.Part, call.World, centre, radius), renderer is MeshRenderer { Static: true });
    }

    private static float LargestScale(in Matrix4x4 m) => System.MathF.Sqrt(System.MathF.Max(
        new Vector3(m.M11, m.M12, m.M13).LengthSquared(),
        System.MathF.Max(new Vector3(m.M21, m.M22, m.M23).LengthSquared(), new Vector3(m.M31, m.M32, m.M33).LengthSquared())));
}
