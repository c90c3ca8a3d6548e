/*
 * Checks which draw calls a FrameList collects from the current world, and in which order. Show
 * adds a triangle whose material carries the object's name, and Drawn collects a frame and lists
 * those names, so expectations read as lists of objects. The constructor adds the main camera,
 * which stays at the origin and looks along positive z; the z passed to Show is therefore the
 * distance.
 */
using System;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class FrameListTests : IDisposable
{
    private static readonly Shader s_solid = new("Solid", "");
    private static readonly Shader s_glass = new("Glass", "#pragma blend alpha");
    private static readonly Mesh s_triangle = new() { Vertices = [new(0, 0, 0), new(0, 1, 0), new(1, 0, 0)], Triangles = [0, 1, 2] };

    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());
    private readonly FrameList _frame = new();

    public FrameListTests() => new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void Transparent_objects_are_sorted_by_layer_then_sorting_order_then_distance()
    {
        Show("near", 5, s_glass);
        Show("far", 9, s_glass);
        Show("overlay", 20, s_glass).SortingOrder = 200;
        Show("role", 30, s_glass).SortingLayer = "Stage_role";
        Show("solid", 1, s_solid);
        Show("behind the camera", -5, s_solid);

        // The solid object comes first, then the transparent ones from far to near. Overlay at 20
        // and role at 30 would lead by distance alone, but sorting order and layer outrank it. The
        // object at z -5 is left out.
        Assert.Equal(["solid", "far", "near", "overlay", "role"], Drawn());
    }

    [Fact]
    public void Transparent_objects_in_the_same_place_are_always_drawn_in_the_same_order()
    {
        string[] names = [.. Enumerable.Range(0, 50).Select(i => i.ToString())];
        foreach (string name in names) Show(name, 5, s_glass);
        // Equal keys must keep the order of creation; otherwise overlapping transparent objects
        // would flicker between frames.
        Assert.Equal(names, Drawn());
    }

    [Fact]
    public void A_mesh_with_invalid_vertex_indices_is_skipped_and_everything_else_is_drawn()
    {
        // Indices 1 and 2 point past the single vertex.
        Show("broken", 5, s_solid).Mesh = new Mesh { Vertices = [Vector3.Zero], Triangles = [0, 1, 2] };
        Show("whole", 5, s_solid);
        Assert.Equal(["whole"], Drawn());
    }

    [Fact]
    public void Hidden_objects_are_drawn_off_screen_in_advance_to_prevent_stutter()
    {
        Show("hidden", 5, s_glass).Owner.Active = false;
        _frame.Prepare();
        _frame.Collect(World.Current.Visible);
        // Prepare makes the next Collect add one more view at the end, which includes inactive
        // objects.
        View all = _frame.Views[^1];
        DrawCall call = Enumerable.Range(0, all.Draws.Count).Select(i => all.Draws[i]).First(call => call.Material.Name == "hidden");
        Vector4 corner = Vector4.Transform(new Vector4(1, 2, 3, 1), call.World * all.FromWorld * all.Projection);
        // In clip space a depth greater than w lies beyond the far plane, so the object is
        // submitted but leaves no pixels.
        Assert.True(corner.Z > corner.W, $"{corner} is inside the visible area.");

        _frame.Collect(World.Current.Visible);
        // The extra view lasts for one Collect only; Drawn also insists on a single view.
        Assert.Empty(Drawn());
    }

    [Fact]
    public void Drawing_a_scene_allocates_no_memory()
    {
        new SceneObject("Sun").Add<Light>();
        Show("standing", 3, s_solid).Static = true;
        for (int z = 1; z < 100; z++) Show("moving", z, s_glass);
        // The first frames may still grow buffers, so only a later one is measured.
        for (int i = 0; i < 3; i++) _frame.Collect(World.Current.Visible);

        long before = GC.GetAllocatedBytesForCurrentThread();
        _frame.Collect(World.Current.Visible);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Changing_the_material_of_one_renderer_does_not_affect_others()
    {
        MeshRenderer one = Show("one", 1, s_solid), other = Show("other", 1, s_solid);
        other.SharedMaterial = one.SharedMaterial;

        // Material gives this renderer a copy of its own on access, while SharedMaterial returns
        // the common one, which keeps its value of 0.
        one.Material!.SetFloat("_Alpha", 0.5f);

        Assert.Equal(0.5f, one.Material.GetFloat("_Alpha"));
        Assert.Equal(0, other.SharedMaterial!.GetFloat("_Alpha"));
    }

    private static MeshRenderer Show(string name, float z, Shader shader)
    {
        var shown = new SceneObject(name);
        shown.Transform.Position = new Vector3(0, 0, z);
        MeshRenderer renderer = shown.Add<MeshRenderer>();
        renderer.Mesh = s_triangle;
        renderer.SharedMaterial = new Material(shader) { Name = name };
        return renderer;
    }

    private DrawCall[] Calls()
    {
        _frame.Collect(World.Current.Visible);
        // Fails if there is more than one view, so leftovers from Prepare can't go unnoticed.
        DrawQueue draws = Assert.Single(_frame.Views).Draws;
        return [.. Enumerable.Range(0, draws.Count).Select(i => draws[i])];
    }

    private string[] Drawn() => [.. Calls().Select(call => call.Material.Name)];
}
