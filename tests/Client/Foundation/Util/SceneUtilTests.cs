/*
 * Tests the helpers that scripts and views use on scene objects, materials, animators and cameras.
 * Each test gets an EngineLoop on a NullBackend, whose clock and screen size are set by hand, so
 * frame rate and pixel results are repeatable. Objects join the current scene when they are
 * created, which is why lookups by name find them without being given a list. Messages logged by
 * the helpers are collected in _log.
 */
using System;
using System.Numerics;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class SceneUtilTests : IDisposable
{
    private readonly NullBackend _backend = new() { Clock = 0 };
    private readonly EngineLoop _loop;
    private readonly LogLines _log = [];

    public SceneUtilTests() => _loop = new(_backend, new EngineOptions());

    public void Dispose()
    {
        // The engine system is held in a static field that outlives the test, so it is cleared to
        // keep the next test from finding an old one.
        EngineSystem.s_ins = null;
        _loop.Dispose();
    }

    [Fact]
    public void Scene_objects_can_be_found_by_name_regardless_of_case()
    {
        SceneObject root = new("root");
        SceneObject button = new("OkBtn", new("Panel", root));
        Assert.Same(button, root.FindDeepNoCase("OKBTN", false));
        Assert.Same(button, root.FindDeepNoCaseContain("btn", false));
        button.Active = false;
        // The last argument decides whether inactive objects are found.
        Assert.Equal((null, button), (root.FindDeepNoCase("OKBTN", false), root.FindDeepNoCase("OKBTN", true)));
        Assert.Equal("root>Panel>OkBtn", GameUtil.GetGOPath(button, ">"));
        Assert.Equal("root/Panel/OkBtn", button.Transform.GetFullPath());
    }

    [Fact]
    public void Missing_child_objects_are_created_on_request()
    {
        SceneObject root = new("root") { Layer = 5, Transform = { LocalScale = new(2) } };
        // The search includes the starting object, so asking for its own name creates nothing.
        Assert.Same(root, GameUtil.FindorCreateGO(root, "root"));
        SceneObject hidden = new("child", root) { Active = false };
        SceneObject made = GameUtil.FindorCreateGO(root, "child");
        // An inactive child does not count as found, so a second object of the same name is made.
        Assert.NotSame(hidden, made);
        // The new child takes its parent's layer, and its local transform is neutral although the
        // parent is scaled by 2.
        Assert.Equal((root, 5, true), (made.Parent, made.Layer, made.IsIdentity()));
        Assert.False(root.IsChildNameUnique());

        SceneObject other = root.GetOrCreateChild("other");
        // Unlike FindorCreateGO, this helper leaves the layer at 0 instead of copying the parent's
        // 5.
        Assert.Equal((root, 0), (other.Parent, other.Layer));
        Assert.Same(other, root.GetOrCreateChild("other"));
        // Without a parent the name is looked up in the scene, which finds "other" although it is
        // a child of root. An unknown name gives a new object without a parent.
        Assert.Same(other, GameObjectExtensions.GetOrCreateChild(null, "other"));
        Assert.Null(GameObjectExtensions.GetOrCreateChild(null, "new").Parent);
    }

    [Fact]
    public void Single_components_of_a_position_rotation_or_scale_can_be_changed()
    {
        SceneObject go = new("go") { Transform = { LocalPosition = new(1, 2, 3), LocalEuler = new(90, 20, 30) } };
        GameUtil.SetLocalPositionY_Add(go, 1.5f);
        GameUtil.SetPositionZ(go, 7);
        // Angles wrap at 360: 20 + 345 = 365 becomes 5.
        GameUtil.SetEulerAnglesY_Add(go, 345);
        GameUtil.SetLocalScaleZ(go, 4);
        // With two arguments x and y change, and the z of 4 set just before stays.
        go.Transform.SetLocalScale(5, 6);
        Assert.Equal((new(1, 3.5f, 7), new(90, 5, 30), new(5, 6, 4)), (go.Transform.LocalPosition, go.Transform.LocalEuler, go.Transform.LocalScale));
        GameUtil.SetPositionFixVec3(go, new FixVec3(Fix.One, Fix.Zero, -Fix.One));
        Assert.Equal(new Vector3(1, 0, -1), go.Transform.Position);
    }

    [Fact]
    public void Copying_or_finding_a_missing_object_is_logged_and_returns_null()
    {
        SceneObject gone = new("gone");
        // A destroyed object is still a C# reference, but the helpers must treat it like null.
        gone.Destroy();
        Assert.Null(GameUtil.InstantiateFromGO(gone));
        Assert.Null(GameUtil.InstantiateFromAsset(gone));
        Assert.Null(GameUtil.InstantiateFromAsset(new Material(null) { Name = "Poison" }));
        Assert.Null(GameUtil.FindGOByTag("UIRoot"));
        // One message per failed call, in call order. The last step checks that SetActive on a
        // component of a destroyed object does not throw.
        Assert.Equal([
            "GameUtil.InstantiateFromGO: GameObject is null !",
            "GameUtil.InstantiateFromAsset: Asset object is null !",
            "GameUtil.Instantiate: Can not instantiate asset: Poison",
            "GameUtil.FindGOByTag: Can not find gameobject by tag: UIRoot"], _log);
        ((Component)gone.Transform).SetActive(true);
    }

    [Fact]
    public void Textures_of_widget_materials_can_be_released_by_name()
    {
        Texture texture = new(1, 1, new byte[4]) { Name = "picture" };
        Material wanted = new(null) { Name = "Widget", MainTexture = texture };
        Material other = new(null) { Name = "Other", MainTexture = texture };
        GameUtil.DestroyWidgetMaterials(new StringList { "Widget" });
        // Both materials share the texture, yet releasing it by one material's name must leave the
        // other's reference in place.
        Assert.Equal((null, texture), (wanted.MainTexture, other.MainTexture));
        GameUtil.DestroyWidgetMaterial("Other");
        Assert.Null(other.MainTexture);
    }

    /// <summary>
    /// The scale follows the height: 1080 / 750 = 1.44, not the width ratio of about 1.8. A widget
    /// of 100 × 50 becomes 144 × 72, and its corner lies half of that from the screen centre: 1200
    /// - 72 = 1128 and 540 - 36 = 504. At 1334 × 750 the scale is 1.
    /// </summary>
    [Theory]
    [InlineData(2400, 1080, 1128, 504, 144, 72)]
    [InlineData(1334, 750, 617, 350, 100, 50)]
    public void The_area_of_a_widget_is_converted_to_screen_pixels(int screenWidth, int screenHeight, float x, float y, float width, float height)
    {
        _backend.ScreenSize = new(screenWidth, screenHeight);
        Rect rect = GameUtil.GetUIRect(0, 0, 100, 50);
        Assert.Equal((x, y, width, height), (MathF.Round(rect.X, 3), MathF.Round(rect.Y, 3), MathF.Round(rect.Width, 3), MathF.Round(rect.Height, 3)));
    }

    [Fact]
    public void Scripts_have_helper_functions_for_division_Base64_and_dictionaries()
    {
        Assert.Equal((4, 3, -2, -3), (GameUtil.DivideCeil(7, 2), GameUtil.DivideCeil(6, 2), GameUtil.DivideCeil(-7, 2), GameUtil.Divide(-7, 2)));
        Assert.Equal("YWJj", GameUtil.ConvertBase64("abc"));
        Assert.StartsWith("\r\n FileName=", GameUtil.GetStackTrace());
        Assert.Contains(" fullname=Game.GameUtil function=GetStackTrace FileLineNumber=", GameUtil.GetStackTrace());
        ObjectDictionary from = new() { ["a"] = 1, ["b"] = 2 }, to = new() { ["b"] = 3, ["c"] = 4 };
        // A key in both dictionaries takes the source's value, so b changes from 3 to 2, while c
        // stays. A null source changes nothing.
        GameUtil.CopyFromTo(from, to);
        GameUtil.CopyFromTo(null, to);
        Assert.Equal((1, 2, 4), ((int)to["a"]!, (int)to["b"]!, (int)to["c"]!));
    }

    [Fact]
    public void The_displayed_frame_rate_is_the_average_since_the_last_update()
    {
        ShowFPS counter = new SceneObject("fps").Add<ShowFPS>();
        _loop.Step(0);
        // The clock stands still until the last step, so 1 + 88 + 1 = 90 frames fall into 1.5
        // seconds, and 90 / 1.5 = 60.
        for (int i = 0; i < 88; i++) _loop.Step(0);
        _backend.Clock = 1.5;
        _loop.Step(0);
        Assert.Equal(60, counter.f_Fps);
    }

    [Fact]
    public void A_scene_without_a_boot_sequence_gets_an_engine_system_that_survives_a_scene_change()
    {
        EngineBehaviour first = new SceneObject("first").Add<EngineBehaviour>();
        EngineSystem system = EngineSystem.Instance!;
        // A second behaviour must reuse the existing system instead of replacing it.
        new SceneObject("second").Add<EngineBehaviour>();
        Scene.Load(SceneObject.NewTemplate("empty"));
        Assert.Same(system, EngineSystem.Instance);
        // The first behaviour's object must outlive the scene change too, not just the static
        // reference to the system.
        Assert.Equal(("Zorva", true), (system.RelativePath, first.Exists()));
    }

    [Fact]
    public void An_animation_cannot_be_set_to_a_time_beyond_the_end_of_its_clip()
    {
        AnimationClip idle = new() { Name = "idle", Length = 2 }, run = new() { Name = "run", Length = 4 };
        Animator animator = new SceneObject("role").Add<Animator>();
        animator.Controller = new(new AnimatorLayer(new("Idle", idle), new("Run", run)));
        animator.Play("Run", 0, 0);
        // The two times add up to 2 seconds, which is half of the 4-second clip now playing; Time
        // is a fraction of the clip.
        AnimatorUtil.SetAnimationTime(animator, 0, 1.5f, 0.5f);
        Assert.Equal(0.5f, animator.Time(0));
        AnimatorUtil.SetAnimationTime(animator, 0, 99, 0);
        // A time past the end is held at the fraction 1 and the layer keeps its full weight. The
        // OrPause variant below sets the weight to 0 instead.
        Assert.Equal((1, 1), (animator.Time(0), animator.Weight(0)));
        AnimatorUtil.SetAnimationTimeOrPause(animator, 0, 99, 0);
        Assert.Equal(0, animator.Weight(0));
        // The animator has no layer 5, and the call must pass without an exception.
        AnimatorUtil.SetAnimationTime(animator, 5, 1, 0);

        AnimationClip jump = new() { Name = "jump", Length = 1 };
        AnimatorUtil.ChangeAnimatorAnimationClip(animator, jump);
        // The new clip takes the first clip's place, although "Run" is the one being played.
        Assert.Equal([jump, run], animator.Controller.Clips);
        animator.Destroy();
        // A destroyed animator must be ignored here, not cause an exception.
        AnimatorUtil.PlayAnimation(animator, 0, 0);
    }

    [Fact]
    public void A_ray_from_a_screen_point_hits_the_nearest_object()
    {
        Camera camera = new SceneObject("camera").Add<Camera>();
        // Two opposite corners are enough to span a box from -1 to 1 on each axis; there are no
        // triangles to hit.
        Mesh box = new() { Vertices = [new(-1, -1, -1), new(1, 1, 1)] };
        SceneObject near = new("near") { Transform = { LocalPosition = new(0, 0, 10) } };
        SceneObject far = new("far") { Transform = { LocalPosition = new(0, 0, 20), LocalScale = new(3) } };
        near.Add<MeshRenderer>().Mesh = box;
        far.Add<MeshRenderer>().Mesh = box;
        Vector2 centre = _backend.ScreenSize / 2;
        Assert.Same(near, RaycastHitUtil.RaycastHit(camera, centre));
        // With a target given, the question is whether the ray meets that object, even if another
        // one is in front.
        Assert.True(RaycastHitUtil.RaycastHit(camera, centre, far));
        // From the camera the far box looks larger, 3 / 17 against 1 / 9 at the front faces, so 80
        // pixels aside the ray misses the near box and still meets the far one.
        Assert.Same(far, RaycastHitUtil.RaycastHit(camera, centre + new Vector2(80, 0)));
        Assert.Null(RaycastHitUtil.RaycastHit(camera, Vector2.One));
        near.Active = false;
        Assert.Same(far, RaycastHitUtil.RaycastHit(camera, centre));
    }
}
