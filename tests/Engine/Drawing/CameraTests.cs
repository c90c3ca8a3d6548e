/*
 * Checks the camera's conversions between world and screen, its fitting and aspect rules, and ray
 * casts against renderers. A NullBackend gives a screen of 1334 by 750 pixels, which the expected
 * numbers rely on, with the origin at the bottom left. The fixture's loop and camera are new for
 * each test case, and tests change the camera directly before converting points.
 */
using System;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class CameraTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());
    /// <summary>
    /// Field initializers run from top to bottom, so the loop exists before this first scene object
    /// is made.
    /// </summary>
    private readonly Camera _camera = new SceneObject("Camera").Add<Camera>();

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(0, 0, 10, 667, 375)]
    [InlineData(1, 0, 10, 700, 375)] // a point on the right appears on the right
    [InlineData(0, 1, 10, 667, 440)] // a higher point appears higher
    public void The_camera_uses_a_left_handed_coordinate_system(float x, float y, float z, int minX, int maxY)
    {
        Vector3 seen = _camera.WorldToScreen(new Vector3(x, y, z));
        // The ranges allow 40 pixels to one side, so they test the direction more than the scale.
        // The centre of the screen is (667, 375).
        Assert.InRange(seen.X, minX - 0.1f, minX + 40);
        Assert.InRange(seen.Y, maxY - 40, maxY + 0.1f);
        // The third screen coordinate is the depth in world units, which ScreenToWorld needs to
        // find the way back.
        Assert.Equal(10, seen.Z, 4);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Converting_a_point_to_the_screen_and_back_returns_the_same_point(bool flat)
    {
        _camera.Flat = flat;
        _camera.Transform.Position = new Vector3(3, 20, -5);
        _camera.Transform.Euler = new Vector3(50, 30, 0);
        var point = new Vector3(7, 1, 9);

        Vector3 seen = _camera.WorldToScreen(point);
        Ray ray = _camera.ScreenRay(new Vector2(seen.X, seen.Y));

        Assert.True((_camera.ScreenToWorld(seen) - point).Length() < 0.001f);
        // The cross product is zero when the point lies on the line of the ray.
        Assert.True(Vector3.Cross(point - ray.Origin, ray.Direction).Length() < 0.001f);
    }

    [Fact]
    public void The_camera_follows_its_object_again_after_a_custom_view_is_reset()
    {
        _camera.View = Matrix4x4.CreateTranslation(0, 0, -50);
        _camera.Transform.Position = new Vector3(0, 0, 2);
        // The custom view looks along negative z, so its shift of -50 puts the world origin at
        // depth 50. Moving the transform meanwhile has no effect.
        Assert.Equal(50, _camera.WorldToScreen(Vector3.Zero).Z);

        _camera.ResetView();
        // Without the custom view the camera stands at z 2, so a point at z 7 is 5 away.
        Assert.Equal(5, _camera.WorldToScreen(new Vector3(0, 0, 7)).Z);
    }

    [Fact]
    public void Scene_objects_can_use_the_main_camera_even_if_it_is_created_after_them()
    {
        // Removed so that the camera from the template is the one to be found.
        _camera.Owner.Destroy();
        SceneObject scene = SceneObject.NewTemplate("scene");
        new SceneObject("early", scene).Add<Early>();
        new SceneObject("camera", scene) { Tag = "MainCamera" }.Add<Camera>();
        Scene.Load(scene);
        Assert.Same(Camera.Main, Scene.Find("early")!.Get<Early>()!.Found);
        // Needed because two nulls would also pass as the same.
        Assert.NotNull(Camera.Main);
    }

    [Fact]
    public void A_camera_uses_the_aspect_ratio_of_its_render_texture()
    {
        RenderTexture picture = RenderTexture.Take(100, 100);
        _camera.Target = picture;
        // With a vertical view angle of 60 degrees, half the height at depth 10 is tan(30°) * 10.
        // In a square picture the same distance reaches the right edge, so the point lands on the
        // corner (100, 100).
        Vector3 corner = _camera.WorldToScreen(new Vector3(MathF.Tan(MathF.PI / 6) * 10, MathF.Tan(MathF.PI / 6) * 10, 10));
        Assert.Equal((100, 100), (MathF.Round(corner.X), MathF.Round(corner.Y)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_camera_can_keep_its_visible_width_in_a_narrow_window(bool flat)
    {
        (_camera.Flat, _camera.KeepsWidth) = (flat, true);
        // A point on the right edge of the normal screen.
        Vector3 side = _camera.ScreenToWorld(new Vector3(1334, 375, 10));
        _camera.Target = RenderTexture.Take(600, 900);
        // 600 by 900 is narrower than the screen, so the width is kept and the point stays on the
        // right edge.
        Assert.Equal(600, _camera.WorldToScreen(side).X, 2);
        _camera.Target = RenderTexture.Take(3000, 750);
        // A wider picture keeps the height instead: at 750 pixels high the scale is unchanged, so
        // the point is 667 to the right of the centre at 1500.
        Assert.Equal(1500 + 667, _camera.WorldToScreen(side).X, 2);
    }

    /// <summary>
    /// The layers are a bit mask: -1 selects every layer and 1 &lt;&lt; 8 only layer 8. Nothing is
    /// on layer 9, which gives null and an infinite distance.
    /// </summary>
    [Theory]
    [InlineData(-1, "near", 3.5f)]
    [InlineData(1 << 8, "ground", 9.5f)]
    [InlineData(1 << 9, null, float.PositiveInfinity)]
    public void A_ray_cast_finds_the_nearest_object_on_the_selected_layers(int layers, string? name, float distance)
    {
        foreach ((string box, float z, int layer) in new[] { ("ground", 10, 8), ("near", 4, 0) })
        {
            MeshRenderer shown = new SceneObject(box) { Layer = layer }.Add<MeshRenderer>();
            // The corners span -0.5 to 0.5 in depth, and the distance is measured to the front of
            // that box: 4 - 0.5 = 3.5 for the near one.
            shown.Mesh = new Mesh { Vertices = [new(-0.5f), new(0.5f), new(-0.5f, 0.5f, 0)], Triangles = [0, 1, 2] };
            shown.Transform.Position = new Vector3(0, 0, z);
        }
        Renderer? found = RayCast.First(new Ray(Vector3.Zero, Vector3.UnitZ), layers, out float far);
        Assert.Equal((name, distance), (found?.Name, far));
    }

    [Theory]
    [InlineData(20, 20)]
    [InlineData(128, 40)]
    [InlineData(40, 128)]
    public void The_camera_can_fit_a_map_of_any_size_into_view(float width, float depth)
    {
        _camera.Transform.Euler = new Vector3(50, -45, 0);
        _camera.Fit(new Bounds(Vector3.Zero, new Vector3(width, 0, depth)));
        Vector3[] corners = [.. new Vector3[] { new(0, 0, 0), new(width, 0, 0), new(0, 0, depth), new(width, 0, depth) }.Select(_camera.WorldToScreen)];
        // Depth is checked too, because a corner outside the near and far planes would be cut off
        // even if its x and y fit.
        Assert.All(corners, corner => Assert.True(corner.X is > 0 and < 1334 && corner.Y is > 0 and < 750 && corner.Z > _camera.Near && corner.Z < _camera.Far));
        // The map is shown as large as possible: at least one corner is near an edge of the screen.
        Assert.Contains(corners, corner => corner.X is < 40 or > 1294 || corner.Y is < 40 or > 710);
    }

    private sealed class Early : Component
    {
        [NotStored]
        public Camera? Found;

        /// <summary>
        /// Runs while the template's objects are being created, and stores what Main returns at
        /// that moment for the test to compare.
        /// </summary>
        protected internal override void OnCreate() => Found = Camera.Main;
    }
}
