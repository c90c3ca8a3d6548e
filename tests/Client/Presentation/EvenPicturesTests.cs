using System;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>How things move on the screen when the line to the server brings the frames unevenly.</summary>
public sealed class EvenPicturesTests : IDisposable
{
    private readonly SimulateInterval _interval = new();
    private readonly StarModel _model = new();
    private readonly WorldObjectView _view = new StarView { GoHolder = new SceneObject("runner") };

    public EvenPicturesTests() => _view.model = _model;

    public void Dispose()
    {
        _view.Destroy();
        Time.Reset();
    }

    /// <param name="pictures">After so many pictures each frame comes, again and again.</param>
    /// <param name="first">The first of two hundred pictures that have to be even.</param>
    [Theory]
    [InlineData("a perfect line", 10, 4)]
    [InlineData("frames that just miss a picture, and the next", 60, 4, 5, 3, 4, 4, 5, 4, 3)]
    [InlineData("a delay that varies", 60, 7, 2, 1, 6, 3, 7, 0, 6)]
    [InlineData("a replay at twice the speed", 20, 2)]
    public void What_runs_straight_on_moves_on_in_each_picture(string line, int first, params int[] pictures)
    {
        for (int frame = 0, next = 0, picture = 0; picture < first + 200; picture++)
        {
            for (; picture == next; next += pictures[frame++ % pictures.Length]) Step();
            float way = Show();
            if (picture >= first) Assert.True(way * pictures.Average() is > 0.5f and < 1.6f, $"{line}: {way} in picture {picture}");
        }
    }

    [Fact]
    public void After_a_halt_of_the_line_it_soon_runs_as_before()
    {
        for (int picture = 0; picture < 400; picture++)
        {
            // All that was held up comes at once.
            if (picture == 200) Array.ForEach(new int[15], _ => Step());
            if (picture % 4 == 0 && picture is < 140 or >= 200) Step();
            float way = Show();
            if (picture > 204) Assert.Equal(0.25f, way, 0.01f);
        }
    }

    [Fact]
    public void Who_has_caught_up_with_a_battle_sees_it_run_as_the_others_do()
    {
        for (int picture = 0; picture < 60; picture++)
        {
            // What was missed comes in parts.
            if (picture is 0 or 4) Array.ForEach(new int[300], _ => Step());
            if (picture % 4 == 0) Step();
            float way = Show();
            if (picture > 16) Assert.Equal(0.25f, way, 0.01f);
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

    /// <returns>How far it moves in this picture.</returns>
    private float Show()
    {
        Vector3 from = _view.GoHolder!.Transform.LocalPosition;
        _view.Render(1 / 60f);
        Time.Exact += 1 / 60.0;
        return (_view.GoHolder.Transform.LocalPosition - from).X;
    }
}
