using System;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests how objects move on the screen when logic frames arrive from the server at irregular intervals.</summary>
public sealed class SmoothMotionTests : IDisposable
{
    private readonly SimulateInterval _interval = new();
    private readonly StarModel _model = new();
    private readonly WorldObjectView _view = new StarView { GoHolder = new SceneObject("runner") };

    public SmoothMotionTests() => _view.model = _model;

    public void Dispose()
    {
        _view.Destroy();
        Time.Reset();
    }

    /// <param name="intervals">The numbers of rendered frames between logic frames. The test repeats this pattern.</param>
    /// <param name="first">The first rendered frame in which the movement must be smooth.</param>
    [Theory]
    [InlineData("a perfect connection", 10, 4)]
    [InlineData("logic frames that sometimes arrive just too late", 60, 4, 5, 3, 4, 4, 5, 4, 3)]
    [InlineData("a connection with jitter", 60, 7, 2, 1, 6, 3, 7, 0, 6)]
    [InlineData("a replay at twice the speed", 20, 2)]
    public void A_running_role_moves_smoothly_even_if_logic_frames_arrive_irregularly(string description, int first, params int[] intervals)
    {
        for (int frame = 0, next = 0, renderedFrame = 0; renderedFrame < first + 200; renderedFrame++)
        {
            for (; renderedFrame == next; next += intervals[frame++ % intervals.Length]) Step();
            float distance = Show();
            if (renderedFrame >= first) Assert.True(distance * intervals.Average() is > 0.5f and < 1.6f, $"{description}: {distance} in rendered frame {renderedFrame}");
        }
    }

    [Fact]
    public void Roles_soon_move_smoothly_again_after_a_connection_stall()
    {
        for (int renderedFrame = 0; renderedFrame < 400; renderedFrame++)
        {
            // All delayed logic frames arrive at once.
            if (renderedFrame == 200) Array.ForEach(new int[15], _ => Step());
            if (renderedFrame % 4 == 0 && renderedFrame is < 140 or >= 200) Step();
            float distance = Show();
            if (renderedFrame > 204) Assert.Equal(0.25f, distance, 0.01f);
        }
    }

    [Fact]
    public void Roles_move_at_their_normal_speed_after_the_client_has_caught_up()
    {
        for (int renderedFrame = 0; renderedFrame < 60; renderedFrame++)
        {
            // The missed logic frames arrive in two batches.
            if (renderedFrame is 0 or 4) Array.ForEach(new int[300], _ => Step());
            if (renderedFrame % 4 == 0) Step();
            float distance = Show();
            if (renderedFrame > 16) Assert.Equal(0.25f, distance, 0.01f);
        }
    }

    private void Step()
    {
        _interval.Simulate();
        _model.coord = _model.nextCoord;
        _model.nextCoord += new FixVec3(1, 0, 0);
        _view.Simulate();
        GameLogic.s_interval = _interval.Interval;
    }

    /// <returns>The distance that the object moves in this rendered frame.</returns>
    private float Show()
    {
        Vector3 from = _view.GoHolder!.Transform.LocalPosition;
        _view.Render(1 / 60f);
        Time.Exact += 1 / 60.0;
        return (_view.GoHolder.Transform.LocalPosition - from).X;
    }
}
