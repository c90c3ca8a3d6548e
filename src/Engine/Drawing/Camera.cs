using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Shows the scene from where its object stands, along the object's forward axis.</summary>
public sealed class Camera : Component
{
    /// <summary>The scene is left-handed, pictures are not: this is the only place where it turns round.</summary>
    internal static readonly Matrix4x4 ToView = Matrix4x4.CreateScale(1, 1, -1);

    private Matrix4x4? _view;

    /// <summary>The first one that is enabled and tagged "MainCamera".</summary>
    public static Camera? Main =>
        World.Current.Visible.Cameras.Find(static camera => camera.Owner.Tag == "MainCamera")
        // While a scene is loaded, objects that come before the camera look for it too.
        ?? (Scene.FindTag("MainCamera")?.Get<Camera>() is { Enabled: true } camera ? camera : null);

    /// <summary>From the lower to the upper edge of the picture, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>A picture narrower than the design shows as much to the sides as that does, and more above and below.</summary>
    public bool KeepsWidth { get; set; }

    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 1000;

    /// <summary>Without perspective: the picture is as high as twice <see cref="FlatSize"/>.</summary>
    public bool Flat { get; set; }

    public float FlatSize { get; set; } = 5;

    /// <summary>Cameras with a higher order paint over those with a lower one.</summary>
    public int Order { get; set; }

    /// <summary>The layers of objects that it shows, a bit for each.</summary>
    public int Layers { get; set; } = -1;

    /// <summary>What is seen where nothing stands; none: what earlier cameras painted.</summary>
    public Color? Background { get; set; } = Color.Parse("586B5E");

    /// <summary>Kept for image effects.</summary>
    public bool KeepsDepth { get; set; }

    /// <summary>Kept for image effects.</summary>
    public bool HighRange { get; set; }

    /// <summary>
    /// From the world into the camera's view, whose z points towards the viewer. It follows the object
    /// from <see cref="ResetView"/> on until it is set.
    /// </summary>
    [NotStored]
    public Matrix4x4 View
    {
        get => _view ?? Transform.WorldToLocal * ToView;
        set => _view = value;
    }

    /// <summary>Where its pictures go; none: into the window.</summary>
    [NotStored]
    public RenderTexture? Target { get; set; }

    private Vector2 Screen => Target == null ? Device.ScreenSize : new Vector2(Target.Width, Target.Height);

    public void ResetView() => _view = null;

    /// <summary>Goes so far away, without a turn, that all of a box shows. Only for pictures with perspective.</summary>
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

    /// <summary>Draws one picture at once, also while it is disabled.</summary>
    public void DrawInto(RenderTexture picture)
    {
        if (EngineLoop.Current is not { } loop) return;
        RenderTexture? target = Target;
        Target = picture;
        loop.Picture.Collect(World.Current.Visible, this);
        loop.Backend.Render(loop.Picture);
        Target = target;
    }

    /// <summary>From the view onto the picture, -1 to 1 on each axis.</summary>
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

    /// <summary>Pixels from the lower left, and how far ahead of the camera the point lies.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        Vector4 seen = Vector4.Transform(Vector4.Transform(new Vector4(point, 1), View), Projection());
        float ahead = -Vector3.Transform(point, View).Z;
        return new Vector3((seen.X / seen.W + 1) / 2 * Screen.X, (seen.Y / seen.W + 1) / 2 * Screen.Y, ahead);
    }

    /// <summary>The point that shows at these pixels from the lower left, so far ahead of the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        Matrix4x4 projection = Projection();
        float x = point.X / Screen.X * 2 - 1, y = point.Y / Screen.Y * 2 - 1;
        float widening = Flat ? 1 : point.Z;
        Matrix4x4.Invert(View, out Matrix4x4 toWorld);
        return Vector3.Transform(new Vector3(x / projection.M11 * widening, y / projection.M22 * widening, -point.Z), toWorld);
    }

    /// <summary>What lies under a point of the screen, in pixels from the lower left.</summary>
    public Ray ScreenRay(Vector2 point)
    {
        Vector3 start = ScreenToWorld(new Vector3(point, Near));
        return new Ray(start, Vector3.Normalize(ScreenToWorld(new Vector3(point, Far)) - start));
    }

    protected internal override void OnEnable() => World.Current.Visible.Cameras.Add(this);
    protected internal override void OnDisable() => World.Current.Visible.Cameras.Remove(this);
}
