/*
 * Checks where an EdgeSign puts itself for a place in the world. Each test adds a camera tagged
 * MainCamera and a sign to the world of an engine loop with a NullBackend, sets the sign's place,
 * runs a step of 0.1 s and then reads the sign's local transform.
 */
using System;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class EdgeSignTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(0, 10, 0, 0)] // visible, so there is no indicator
    [InlineData(50, 10, 1, 0)]
    [InlineData(-50, 10, -1, 0)]
    [InlineData(50, -10, 1, 0)] // behind the camera
    [InlineData(-1, -10, -1, 0)]
    public void An_off_screen_position_is_indicated_at_the_matching_edge_of_the_screen(float x, float z, int right, int up)
    {
        SceneObject camera = new("Camera") { Tag = "MainCamera" };
        camera.Add<Camera>();
        EdgeSign sign = new SceneObject("Sign").Add<EdgeSign>();
        sign.place = new Vector3(x, 0, z);

        _loop.Step(0.1f);

        Vector3 at = sign.Transform.LocalPosition;
        // X is compared by its bare sign, so it must be exactly 0 for a visible place, while Y may
        // be off by less than 1.
        Assert.Equal((right, up), (MathF.Sign(at.X), MathF.Abs(at.Y) < 1 ? 0 : MathF.Sign(at.Y)));
        Assert.Equal(right != 0 ? 1 : 0, sign.Transform.LocalScale.X);
    }

    [Fact]
    public void The_indicator_never_covers_the_hint_and_the_skill_buttons()
    {
        new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        EdgeSign sign = new SceneObject("Sign").Add<EdgeSign>();
        (sign.top, sign.corner) = (200, new(400, 300));
        for (float angle = 0; angle < 2 * MathF.PI; angle += 0.1f)
        {
            sign.place = new Vector3(50 * MathF.Cos(angle), 50 * MathF.Sin(angle), 10);
            _loop.Step(0.1f);
            Vector2 at = new(sign.Transform.LocalPosition.X, sign.Transform.LocalPosition.Y), edge = DesignSpace.Size / 2;
            Assert.InRange(at.Length(), 70, edge.Length());
            // The sign must stay 200 below the upper edge, and either 400 from the right edge or
            // 300 above the lower one. Each limit is loosened by 1 for rounding.
            Assert.True(at.Y < edge.Y - 199 && (at.X < edge.X - 399 || at.Y > 299 - edge.Y), $"{at}");
        }
    }
}
