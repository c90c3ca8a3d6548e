using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Renders the scene from its object's position, along the object's forward axis.</summary>
public sealed class Camera : Component
{
    /// <summary>Converts the scene's left-handed coordinates to the right-handed coordinates of the view space.</summary>
    internal static readonly Matrix4x4 ToView = Matrix4x4.CreateScale(1, 1, -1);

    private Matrix4x4? _view;

    /// <summary>The first enabled camera with the tag "MainCamera".</summary>
    public static Camera? Main =>
        World.Current.Visible.Cameras.Find(static camera => camera.Owner.Tag == "MainCamera")
        // While a scene is being loaded, the camera may not be registered yet, but other objects already need it.
        ?? (Scene.FindTag("MainCamera")?.Get<Camera>() is { Enabled: true } camera ? camera : null);

    /// <summary>The vertical field of view in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>
    /// Whether screens narrower than the design size still show the scene's full width, and therefore more of it at the top and bottom.
    /// Otherwise, the sides are cut off.
    /// </summary>
    public bool KeepsWidth { get; set; }

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 1000;

    /// <summary>Whether to use an orthographic projection. The visible height in world units is then twice <see cref="FlatSize"/>.</summary>
    public bool Flat { get; set; }

    public float FlatSize { get; set; } = 5;

    /// <summary>Cameras with a higher order are rendered later, on top of others.</summary>
    public int Order { get; set; }

    /// <summary>The layers to render, as a bit mask.</summary>
    public int Layers { get; set; } = -1;

    /// <summary>The background colour. If null, the output of earlier cameras is kept.</summary>
    public Color? Background { get; set; } = Color.Parse("586B5E");

    /// <summary>Whether the game needs the camera's depth buffer. The engine itself ignores this property.</summary>
    public bool KeepsDepth { get; set; }

    /// <summary>Whether image effects should use high dynamic range. The engine itself ignores this property.</summary>
    public bool HighRange { get; set; }

    /// <summary>
    /// The transform from world space to view space, where z points toward the viewer. By default, it follows the camera's object. After it
    /// has been set, it stays fixed until <see cref="ResetView"/> is called.
    /// </summary>
    [NotStored]
    public Matrix4x4 View
    {
        get => _view ?? Transform.WorldToLocal * ToView;
        set => _view = value;
    }

    /// <summary>The texture to render into, or null for the window.</summary>
    [NotStored]
    public RenderTexture? Target { get; set; }

    private Vector2 Screen => Target == null ? Device.ScreenSize : new Vector2(Target.Width, Target.Height);

    public void ResetView() => _view = null;

    /// <summary>Moves the camera back until a box is completely visible, without rotating it. Only for perspective cameras.</summary>
    public void Fit(Bounds box)
    {
        const float Room = 1.05f;
        Matrix4x4 lens = Projection();
        float distance = 0, depth = 0;
        for (int i = 0; i < 8; i++)
        {
            Vector3 corner = new((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f);
            Vector3 seen = Vector3.Transform(corner * box.Size, Quaternion.Inverse(Transform.Rotation));
            distance = MathF.Max(distance, MathF.Max(MathF.Abs(seen.X) * lens.M11, MathF.Abs(seen.Y) * lens.M22) * Room - seen.Z);
            depth = MathF.Max(depth, seen.Z);
        }
        Transform.Position = box.Centre - distance * Transform.Forward;
        (Near, Far) = ((distance - depth) / 2, (distance + depth) * 2);
    }

    /// <summary>Renders a single frame into a texture immediately, even if the camera is disabled.</summary>
    public void DrawInto(RenderTexture picture)
    {
        if (EngineLoop.Current is not { } loop) return;
        RenderTexture? target = Target;
        Target = picture;
        World.Current.Visible.Single = this;
        loop.Picture.Collect(World.Current.Visible, this);
        World.Current.Visible.Single = null;
        loop.Backend.Render(loop.Picture);
        Target = target;
    }

    /// <summary>Returns the projection from view space to clip space.</summary>
    public Matrix4x4 Projection()
    {
        float aspect = Screen.X / Screen.Y, depth = Far - Near;
        float height = Flat ? 1 / FlatSize : 1 / MathF.Tan(FieldOfView * MathF.PI / 360);
        if (KeepsWidth) height *= MathF.Min(aspect * EngineOptions.DesignSize.Y / EngineOptions.DesignSize.X, 1);
        if (Flat)
        {
            return new Matrix4x4(
                height / aspect, 0, 0, 0,
                0, height, 0, 0,
                0, 0, -2 / depth, 0,
                0, 0, -(Far + Near) / depth, 1);
        }
        return new Matrix4x4(
            height / aspect, 0, 0, 0,
            0, height, 0, 0,
            0, 0, -(Far + Near) / depth, -1,
            0, 0, -2 * Far * Near / depth, 0);
    }

    /// <summary>
    /// Returns a point's position on the screen in pixels from the lower left, with its distance in front of the camera as z.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        Vector4 seen = Vector4.Transform(Vector4.Transform(new Vector4(point, 1), View), Projection());
        float ahead = -Vector3.Transform(point, View).Z;
        return new Vector3((seen.X / seen.W + 1) / 2 * Screen.X, (seen.Y / seen.W + 1) / 2 * Screen.Y, ahead);
    }

    /// <summary>
    /// Returns the world position for a screen position in pixels from the lower left; z is the distance in front of the camera.
    /// </summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        Matrix4x4 projection = Projection();
        float x = point.X / Screen.X * 2 - 1, y = point.Y / Screen.Y * 2 - 1;
        float widening = Flat ? 1 : point.Z;
        Matrix4x4.Invert(View, out Matrix4x4 toWorld);
        return Vector3.Transform(new Vector3(x / projection.M11 * widening, y / projection.M22 * widening, -point.Z), toWorld);
    }

    /// <summary>Returns the ray through a screen position, in pixels from the lower left.</summary>
    public Ray ScreenRay(Vector2 point)
    {
        Vector3 start = ScreenToWorld(new Vector3(point, Near));
        return new Ray(start, Vector3.Normalize(ScreenToWorld(new Vector3(point, Far)) - start));
    }

    protected internal override void OnEnable() => World.Current.Visible.Cameras.Add(this);
    protected internal override void OnDisable() => World.Current.Visible.Cameras.Remove(this);
}
