/*
 * Drives a CameraController on a small simulated battle and judges it by where the camera stands
 * and where points of the map appear on the screen. Init has to come first, since it sets the
 * offset from the followed role. After that, Draw and _walk.Render advance following, zoom,
 * dragging and shakes by pictures, while Simulate advances the opening ceremony by logic frames.
 * The controller also works through static fields of other classes, which Dispose resets.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests the camera on the first map, which measures 40 × 40 units.</summary>
public sealed class CameraControllerTests : IDisposable
{
    private const float FrameTime = 1 / 60f;

    /// <summary>
    /// Has to be the first field, because nothing else here sets up the engine that the camera
    /// object and Backend need. The opening is shortened to 60 frames, with 10 and 20 as the
    /// timings that the ceremony tests rely on.
    /// </summary>
    private readonly Walk _walk = new(views: true, rules: match => (match.ceremony_frame, match.ceremony_timing_main, match.ceremony_timing_enemy) = (60, 10, 20));
    private readonly Camera _camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
    private readonly CameraController _controller;

    public CameraControllerTests()
    {
        _controller = _camera.Owner.Add<CameraController>();
        _walk.Role.view!.GoHolder = new SceneObject("Role");
    }

    /// <summary>
    /// Static values outlive a test, so they return to their usual state here before the battle
    /// goes.
    /// </summary>
    public void Dispose()
    {
        CameraController.s_needCameraOffsetInvert = false;
        CameraUtil.s_CameraAngleConst = 45;
        UIManager.tex_mask = null;
        _walk.Dispose();
    }

    private static NullBackend Backend => (NullBackend)EngineLoop.Current!.Backend;

    /// <summary>
    /// Less the offset of 19 and -19.2, the four numbers after the flag are 4 and 36 on both axes:
    /// 23 - 19 = 4 and 16.8 + 19.2 = 36. Near the edges of the map, the role therefore leaves the
    /// middle of the screen. Tests that pass false don't need these numbers.
    /// </summary>
    private void InitCamera() => _controller.Init(32, 36, true, 23, 55, -15.2f, 16.8f, 6, new(19, 0, -19.2f), 16);

    private void Draw(float seconds)
    {
        // Runs whole pictures until the time is covered, so it may last slightly longer than
        // asked.
        for (float t = 0; t < seconds; t += FrameTime) _walk.Render(FrameTime);
    }

    private void PlaceRole(float x, float z) => _walk.Role.view!.Place(new(x, 0, z));

    [Theory]
    [InlineData(false, 45)]
    [InlineData(true, 225)]
    public void The_camera_follows_the_player_on_whichever_side_of_the_map_the_team_starts(bool fromTheOtherSide, int angle)
    {
        // Must be set before Init, which derives the camera angle from it: 45, or 45 + 180 = 225
        // from the other side.
        CameraController.s_needCameraOffsetInvert = fromTheOtherSide;
        PlaceRole(20, 20);
        _controller.Init(32, 36, false, 0, 0, 0, 0, 6, new(19, 0, -19.2f), 16);
        Assert.Equal(angle, CameraUtil.s_CameraAngleConst);
        Draw(0.1f);
        Vector3 seen = _camera.WorldToScreen(new(20, 0, 20));
        // Seven pixels to either side of 667, the middle of a screen 1334 wide.
        Assert.InRange(seen.X, 660, 674);
        Assert.InRange(seen.Y, 320, 375);
        // If the joystick points up, the role runs up the screen.
        float up = CameraUtil.OpToRoleDeg(90) * MathF.PI / 180;
        // At a camera angle of 45, up on the joystick becomes 135 degrees on the map, which is
        // towards -X and +Z. That is straight away from the camera, which stands at +19 and -19.2
        // from the role.
        Vector3 ahead = _camera.WorldToScreen(new Vector3(20, 0, 20) + 3 * new Vector3(MathF.Cos(up), 0, MathF.Sin(up)));
        Assert.True(ahead.Y > seen.Y + 80 && MathF.Abs(ahead.X - seen.X) < 10, $"{seen} {ahead}");
    }

    [Fact]
    public void The_camera_can_show_every_corner_of_the_map()
    {
        InitCamera();
        foreach ((float x, float z) in new[] { (1f, 1f), (39, 1), (39, 39), (1, 39) })
        {
            PlaceRole(x, z);
            // The camera follows smoothly, so it needs time to settle before the role's place on
            // the screen is final.
            Draw(3);
            Vector3 seen = _camera.WorldToScreen(new(x, 0, z));
            Assert.True(seen.X is > 60 and < 1274 && seen.Y is > 60 and < 690, $"{x} {z}: {seen}");
        }
    }

    [Theory]
    [InlineData(false, 30)]
    [InlineData(true, 10)]
    public void The_camera_jumps_to_a_respawned_player_unless_a_script_controls_it(bool isScripted, float x)
    {
        PlaceRole(10, 20);
        _controller.Init(32, 36, false, 0, 0, 0, 0, 6, new(19, 0, -19.2f), 16);
        // Lasts five seconds and is thus still running at the respawn. The exact comparison of the
        // position below shows that it doesn't disturb the jump.
        _controller.CameraShakeBegin(new(0.01f, 0, 0), Vector3.Zero, 30, 5, CameraShake.ShakeType.Constant, CameraShake.NoiseType.Sin);
        Draw(0.1f);
        // A disabled controller stands for a camera that a script has taken over.
        _controller.Enabled = !isScripted;
        PlaceRole(30, 20);
        _walk.Role.view!.Revive();
        // No picture is drawn after Revive, so the camera can't have glided here. A scripted
        // camera is still at 10 + 19.
        Assert.Equal(x + 19, _camera.Transform.Position.X);
        Assert.InRange(_camera.WorldToScreen(new(x, 0, 20)).X, 600, 734);
    }

    [Theory]
    [InlineData(12, 10)]
    [InlineData(35, 35)]
    public void The_camera_glides_to_another_role_on_the_screen_and_jumps_to_all_others(float other, float x)
    {
        PlaceRole(10, 20);
        _controller.Init(32, 36, false, 0, 0, 0, 0, 6, new(19, 0, -19.2f), 16);
        Draw(0.1f);
        SceneObject target = new("Other");
        target.Transform.Position = new(other, 0, 20);
        _controller.ChangeFollowTarget(target);
        // Checked before the next picture: a role at 12 is visible from 10, so the camera hasn't
        // moved yet, whereas for one at 35 it is there at once.
        Assert.Equal(x + 19, _camera.Transform.Position.X, 0.01f);
        Draw(3);
        Assert.Equal(other + 19, _camera.Transform.Position.X, 0.1f);
    }

    [Fact]
    public void Zoom_and_field_of_view_approach_their_targets_smoothly()
    {
        InitCamera();
        _controller.zoomPos = 1.5f;
        CameraUtil.FitCamera(10);
        Draw(8);
        // The 1.5 set above lies beyond the end of the zoom range, so it has to come back to 1.
        // The height then approaches 36, the second argument of Init.
        Assert.Equal((1f, 17f), (_controller.zoomPos, _controller.curFov));
        Assert.InRange(_camera.Transform.Position.Y, 35.9f, 36);
    }

    [Fact]
    public void Dragging_moves_the_camera_only_within_the_map()
    {
        InitCamera();
        // The camera stops shaking when the player takes control of it.
        _controller.CameraShakeBegin(new(0.5f, 0, 0), Vector3.Zero, 30, 5, CameraShake.ShakeType.Constant, CameraShake.NoiseType.Sin);
        Draw(0.1f);
        _controller.operative = true;
        _controller.InitOperative();
        Backend.Input.Add(new(RawInputKind.Press, 0, new(600, 300)));
        // The press gets a picture of its own, so that the position noted below already excludes
        // the shake and the drag starts from there.
        _walk.Render(FrameTime);
        Vector3 before = _camera.Transform.Position, seen = _camera.WorldToScreen(new(20, 0, 20));
        Backend.Input.Add(new(RawInputKind.Move, 0, new(600, 340)));
        _walk.Render(FrameTime);
        // The ground follows the finger up the screen, so the camera moves in the opposite direction.
        Vector3 moved = _camera.Transform.Position - before;
        Assert.True(moved is { X: > 0.3f, Z: < -0.3f }, $"{moved}");
        Assert.True(_camera.WorldToScreen(new(20, 0, 20)).Y > seen.Y + 10);
        for (int i = 0; i < 50; i++)
        {
            // The finger ends up thousands of pixels away, far more than the map could follow.
            Backend.Input.Add(new(RawInputKind.Move, 0, new(600, 340 + 100 * i)));
            _walk.Render(FrameTime);
        }
        // The camera stops above the corner at X = 40 and Z = 0: 40 + 19 = 59 and 0 - 19.2 =
        // -19.2.
        Assert.Equal((59, -19.2f), (_camera.Transform.Position.X, _camera.Transform.Position.Z));
    }

    [Fact]
    public void A_camera_shake_ends_after_its_duration_or_when_another_one_or_a_script_takes_over()
    {
        InitCamera();
        Draw(1);
        Vector3 place = _camera.Transform.Position, middle = _camera.WorldToScreen(new(20, 0, 20));
        _controller.CameraShakeBegin(new(0.5f, 0, 0), Vector3.Zero, 30, 1, CameraShake.ShakeType.Constant, CameraShake.NoiseType.Sin);
        List<Vector3> seen = [];
        // Thirty pictures are half a second, so the shake of one second is only half over
        // afterwards.
        for (int i = 0; i < 30; i++)
        {
            _walk.Render(FrameTime);
            seen.Add(_camera.WorldToScreen(new(20, 0, 20)) - middle);
        }
        Assert.True(seen.Max(p => p.X) > 20 && seen.Min(p => p.X) < -20 && seen.Max(p => MathF.Abs(p.Y)) < 0.1f);
        // The shake shows in the projection alone. The position stays exactly as it was, so
        // following isn't affected.
        Assert.Equal(place, _camera.Transform.Position);

        _controller.CameraShakeBegin(Vector3.Zero, new(0, 0, 5), 30, 0.2f, CameraShake.ShakeType.EaseInOut, CameraShake.NoiseType.Perlin);
        // The second shake is over after 0.2 seconds. The first would have lasted until 1 second
        // and now only 0.8 have passed, so a still picture shows that it was replaced.
        Draw(0.3f);
        Assert.Equal((false, middle), (_controller.cameraShakeEnable, _camera.WorldToScreen(new(20, 0, 20))));

        // A duration of zero must end with the first picture and neither divide by zero nor go on
        // forever.
        _controller.CameraShakeBegin(new(5), Vector3.Zero, 30, 0, CameraShake.ShakeType.Constant, CameraShake.NoiseType.Sin);
        _walk.Render(FrameTime);
        Assert.Equal((false, middle), (_controller.cameraShakeEnable, _camera.WorldToScreen(new(20, 0, 20))));

        _controller.CameraShakeBegin(new(5), Vector3.Zero, 30, 9, CameraShake.ShakeType.Constant, CameraShake.NoiseType.Sin);
        _walk.Render(FrameTime);
        _controller.Enabled = false;
        // Disabling the controller has to restore the image by itself, as no further picture is
        // drawn before this check.
        Assert.Equal((false, middle), (_controller.cameraShakeEnable, _camera.WorldToScreen(new(20, 0, 20))));
    }

    [Fact]
    public void The_screen_fades_to_black_and_back_during_the_opening_of_a_battle()
    {
        Picture mask = UIManager.tex_mask = new SceneObject("mask").Add<Picture>();
        mask.Owner.Active = false;
        InitCamera();
        _ = new SceneObject("Position");
        PlaceRole(20, 20);
        // The ceremony moves the role's view, and its place in the battle must be the same
        // afterwards.
        FixVec3 place = _walk.Role.model.coord;
        _walk.Battle.roles.StartCeremony();
        _controller.StartCeremony();
        List<float> heights = [], darkness = [];
        for (int frame = 0; frame < 100; frame++)
        {
            // Frame 60 is the length of the opening set in the rules above.
            if (frame == 60) _controller.EndingCeremony();
            _controller.Simulate(frame);
            heights.Add(_walk.Role.view!.GoHolder!.Transform.LocalPosition.Y);
            // A hidden mask is recorded as -1 to tell it from a visible one that is still fully
            // transparent.
            darkness.Add(mask.Owner.Active ? mask.Alpha : -1);
        }
        // The player's role waits 10 units below the ground until frame 10, the main timing in the
        // rules.
        Assert.Equal((-10, 0), (heights[9], heights[10]));
        Assert.Equal((-1, 0), (darkness[46], darkness[47]));
        // The mask appears at frame 47 and darkens by 0.08 per frame. By frame 59, the last before
        // the ending, that makes 12 * 0.08 = 0.96.
        Assert.Equal(0.96f, darkness.Max(), 0.001);
        // The mask is hidden again, but its alpha is back at 1, so that its next user doesn't
        // inherit a faded picture.
        Assert.Equal((-1f, 1f, false), (darkness[^1], mask.Alpha, _controller.onCeremony));
        Assert.Equal(place, _walk.Role.model.coord);

        // The fade to black must also work in the next battle. After 50 logic frames, it has reached 16 %.
        _controller.StartCeremony();
        for (int frame = 0; frame < 50; frame++) _controller.Simulate(frame);
        Assert.Equal((true, 0.16f), (mask.Owner.Active, mask.Alpha));
    }

    [Fact]
    public void The_opening_of_a_battle_shows_all_roles_wherever_they_start()
    {
        Animator flight = _camera.Owner.Add<Animator>();
        Role[] others = [_walk.AddRole(team: 1), _walk.AddRole(team: 2), _walk.AddRole(team: 3)];
        PlaceRole(3, 5);
        _walk.Place(_walk.Role, 3, 5);
        _walk.Place(others[0], 37, 37);
        _walk.Place(others[1], 2, 38);
        _walk.Place(others[2], 30, 2);
        InitCamera();
        Vector3 begin = _camera.Transform.Position;
        _controller.StartCeremony();
        Assert.True(Sees(10, _walk.Role));
        Assert.All(others, role => Assert.True(Sees(40, role)));
        // Only the side effect matters here: at frame 60 the flight is over and the camera must be
        // back where it began.
        _ = Sees(60, _walk.Role);
        Assert.Equal(0, Vector3.Distance(begin, _camera.Transform.Position), 3);

        // Moves the opening to the given frame and tells whether the role is at least 60 pixels
        // inside the screen and nearer than the far plane. Frames must be passed in ascending
        // order, as in a battle.
        bool Sees(int frame, Role role)
        {
            _controller.Simulate(frame);
            // Advancing by zero applies the animated pose to the camera without letting time pass.
            flight.Advance(0);
            Vector3 seen = _camera.WorldToScreen(role.model.coord.toVector3());
            return seen.X is > 60 and < 1274 && seen.Y is > 60 and < 690 && seen.Z < _camera.Far;
        }
    }

    [Fact]
    public void The_last_image_of_a_battle_fills_the_screen_behind_the_results()
    {
        _ = new SceneObject("BackgroundPart");
        PlaceRole(20, 20);
        Backend.ScreenSize = new(1000, 1000);
        List<(Texture?, int)> drawn = [];
        // Notes the target and the number of draws of each rendered scene. Single makes the test
        // fail if more than one view is drawn.
        Backend.Rendered = scene => drawn.Add((scene.Views.Single().Target, scene.Views[0].Draws.Count));
        InitCamera();
        Picture picture = _controller.uiTex!;
        // The width is fixed at 1334 and the height follows the screen, which is square at this
        // point. There is no texture before the capture.
        Assert.Equal((1334, 1334, null), (picture.Width, picture.Height, picture.MainTexture));
        Backend.ScreenSize = new(500, 1000);
        RoleView role = _walk.Role.view!;
        role.SetShineState(1, 0, 0, 0, 0.6f, 1, true, 1);
        role.SetAlpha(true);
        _controller.CaptureTexture();
        // A role that was just hit isn't red in the image, and one in grass isn't transparent.
        Assert.Equal((false, false), (role.shineState.work, role.alpha));
        picture = _controller.uiTex!;
        // The screen is now twice as high as wide, so the height is 1334 * 1000 / 500 = 2668. The
        // size is taken at the capture and not at Init.
        Assert.Equal((1334, 2668), (picture.Width, picture.Height));
        Assert.Same(picture.MainTexture, drawn[0].Item1);
        Assert.NotEqual(0, drawn[0].Item2);
        Assert.False(_camera.Enabled);

        // If the window is resized, the image is only scaled. It can't be rendered again, as the battle may already be unloaded.
        Backend.ScreenSize = new(1500, 750);
        _walk.Render(0.1f);
        // The picture keeps its ratio of 1 to 2 while its width grows to that of the window, so it
        // covers the window and extends beyond it vertically. The texture is still the one from
        // the capture.
        Assert.Equal((1500, 3000, drawn[0].Item1), (picture.Width, picture.Height, picture.MainTexture));

        _controller.Destroy();
        Assert.True(picture.IsDestroyed);
    }

    [Fact]
    public void Without_a_background_object_the_last_image_of_a_battle_is_not_captured()
    {
        using LogLines log = new();
        InitCamera();
        _controller.CaptureTexture();
        // The camera must stay on, or the screen would be left without any image.
        Assert.True(_camera.Enabled);
        Assert.Contains(log, line => line.Contains("BackgroundPart", StringComparison.Ordinal));
    }
}
