/*
 * Turns a billboard towards a camera tagged MainCamera by stepping the engine loop once and then
 * comparing its rotation. The loop is the first field because the scene objects created after it
 * belong to the running engine.
 */
using System;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class BillboardTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());
    private readonly SceneObject _camera = new("camera") { Tag = "MainCamera" };
    private readonly Billboard _star = new SceneObject("star").Add<Billboard>();

    public BillboardTests() => _camera.Add<Camera>();

    public void Dispose() => _loop.Dispose();

    // The two teams see the arena from opposite sides.
    [Theory]
    [InlineData(315)]
    [InlineData(135)]
    public void A_star_stands_upright_and_faces_the_camera_from_either_side(float yaw)
    {
        (_star.viewAxis, _star.regularAxis, _star.regular) = (Axis.Z, Axis.Y, Vector3.UnitY);
        _camera.Transform.Euler = new(51.5f, yaw, 0);
        _loop.Step(0.02f);
        // The yaw is the camera's turned by 180 degrees, so 315 gives 135 and 135 gives 315. The
        // pitch of 51.5 is left out, which keeps the star upright.
        Assert.True(Vector3.Distance(new(0, yaw < 180 ? 315 : 135, 0), _star.Transform.Euler) < 0.1f, $"{_star.Transform.Euler}");
    }

    [Fact]
    public void A_billboard_without_a_fixed_axis_faces_the_camera_directly()
    {
        _star.viewAxis = Axis.Y;
        _camera.Transform.Euler = new(51.5f, 315, 0);
        _loop.Step(0.02f);
        // Here the Y axis is the one that faces the camera, so Up must oppose its view direction,
        // pitch included.
        Assert.True(Vector3.Distance(-_camera.Transform.Forward, _star.Transform.Up) < 0.001f);
    }
}
