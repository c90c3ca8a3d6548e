/*
 * Checks when a FrameList redraws its cached shadows. Casters counts the objects in the cached
 * (Still) and uncached (Moving) groups, and a changed Shadows.Version tells that the cache was
 * redrawn. Run drives the tests by moving the role and collecting a frame; the wall is marked
 * static. Shadows is read only after a first Collect.
 */
using System;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A wall and a role, with the camera and the light of a battle.</summary>
public sealed class ShadowTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());
    private readonly FrameList _frame = new();
    private readonly Camera _camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
    private readonly MeshRenderer _wall = AddMesh(Vector3.Zero);
    private readonly MeshRenderer _role = AddMesh(new(2, 0, 0));

    public ShadowTests()
    {
        (_camera.FieldOfView, _camera.Near, _camera.Far) = (16, 10, 90);
        _camera.Transform.Position = new(19, 34, -19.2f);
        _camera.Transform.LookAt(Vector3.Zero, Vector3.UnitY);
        // The light stands at the origin, so the point it looks at is also its direction.
        new SceneObject("Sun").Add<Light>().Transform.LookAt(new(0.22f, -0.74f, 0.63f), Vector3.UnitY);
        _wall.Static = true;
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void Shadows_of_static_objects_are_cached_while_a_role_runs()
    {
        Run(1);
        // The wall is cached from the first frame, while the role, which has just moved, isn't.
        Assert.Equal((1, 1), Casters());
        int cached = _frame.Shadows!.Version;
        Run(100);
        Assert.Equal(cached, _frame.Shadows.Version);
        Assert.Equal((1, 1), Casters());
    }

    [Fact]
    public void The_shadow_of_a_standing_role_is_cached_until_it_runs_again()
    {
        Run(1);
        // Collects directly instead of calling Run, which would move the role.
        for (int i = 0; i < 100; i++) _frame.Collect(World.Current.Visible);
        // After standing long enough, the role joins the wall in the cache.
        Assert.Equal((2, 0), Casters());
        int cached = _frame.Shadows!.Version;
        Run(1);
        Assert.Equal((1, 1), Casters());
        // Taking the role out of the cache needs a redraw, or its old shadow would stay behind.
        Assert.NotEqual(cached, _frame.Shadows.Version);
    }

    /// <summary>
    /// Each action receives the running test, because the objects it changes are created anew for
    /// every case.
    /// </summary>
    public static TheoryData<string, Action<ShadowTests>> Changes => new()
    {
        { "a crate breaks", arena => arena._wall.Owner.Active = false },
        { "a door opens", arena => arena._wall.Transform.Position += Vector3.UnitX },
        { "the wall's mesh changes", arena => arena._wall.Mesh!.MarkChanged() },
        { "the camera follows a role far away", arena => arena._camera.Transform.Position += new Vector3(4, 0, 4) },
        { "the sun sinks", arena => Scene.Find("Sun")!.Transform.LocalEuler += new Vector3(1, 0, 0) },
    };

    [Theory]
    [MemberData(nameof(Changes), DisableDiscoveryEnumeration = true)]
    public void Cached_shadows_are_redrawn_when_the_scene_changes_or_the_camera_moves_far(string what, Action<ShadowTests> change)
    {
        // The role keeps running here and doesn't redraw the cache by itself, so a new version
        // comes from the change.
        Run(2);
        int cached = _frame.Shadows!.Version;
        change(this);
        Run(1);
        Assert.True(_frame.Shadows.Version != cached, what);
    }

    [Fact]
    public void Small_camera_movements_rarely_redraw_the_cached_shadows()
    {
        Run(1);
        int cached = _frame.Shadows!.Version, redrawn = 0;
        for (int i = 0; i < 100; i++)
        {
            _camera.Transform.Position += new Vector3(0.05f, 0, 0);
            Run(1);
            if (_frame.Shadows.Version != cached) redrawn++;
            cached = _frame.Shadows.Version;
        }
        // The camera travels 100 * 0.05 = 5 units. At least one redraw shows that the cache does
        // follow it, and at most 10 that it isn't redrawn for each step.
        Assert.InRange(redrawn, 1, 10);
    }

    private static MeshRenderer AddMesh(Vector3 place)
    {
        var shown = new SceneObject("Thing");
        shown.Transform.Position = place;
        MeshRenderer renderer = shown.Add<MeshRenderer>();
        // Each object gets its own mesh, so marking the wall's mesh as changed leaves the role's
        // alone.
        renderer.Mesh = new Mesh { Vertices = [new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)], Triangles = [0, 1, 2] };
        renderer.SharedMaterial = new Material(null);
        return renderer;
    }

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            // The step comes before Collect, so the role counts as moving in each of these frames.
            _role.Transform.Position += new Vector3(0.01f, 0, 0);
            _frame.Collect(World.Current.Visible);
        }
    }

    private (int Still, int Moving) Casters() => (_frame.Shadows!.Still.Count, _frame.Shadows.Moving.Count);
}
