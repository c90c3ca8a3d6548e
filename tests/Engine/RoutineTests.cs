using System;
using System.Collections.Generic;
using System.Linq;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class RoutineTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());
    private readonly List<string> _steps = [];
    private readonly Host _host = new SceneObject("host").Add<Host>();

    private sealed class Host : Behaviour;

    public void Dispose() => _loop.Dispose();

    private IEnumerator<Wait?> Steps(string name, params Wait?[] waits)
    {
        _steps.Add($"{name}0 in {Time.Frame}");
        for (int i = 0; i < waits.Length; i++)
        {
            yield return waits[i];
            _steps.Add($"{name}{i + 1} in {Time.Frame}");
        }
    }

    private void Frames(int count, float delta = 0.1f)
    {
        for (int i = 0; i < count; i++) _loop.Step(delta);
    }

    [Fact]
    public void Routines_begin_at_once_and_go_on_once_a_frame_in_the_order_of_their_start()
    {
        _host.Run(Steps("a", null, null));
        _host.Run(Steps("b", [null]));
        Frames(3);
        Assert.Equal(["a0 in 0", "b0 in 0", "a1 in 1", "b1 in 1", "a2 in 2"], _steps);
    }

    [Fact]
    public void A_routine_started_by_another_has_its_second_step_in_the_next_frame()
    {
        IEnumerator<Wait?> Outer()
        {
            yield return null;
            yield return _host.Run(Steps("inner", [null]));
            _steps.Add($"outer in {Time.Frame}");
        }
        _host.Run(Outer());
        Frames(4);
        Assert.Equal(["inner0 in 1", "inner1 in 2", "outer in 3"], _steps);
    }

    [Fact]
    public void A_wait_for_the_end_of_the_frame_passes_once_in_each()
    {
        _host.Run(Steps("a", Wait.EndOfFrame, Wait.EndOfFrame, null));
        Frames(3);
        Assert.Equal(["a0 in 0", "a1 in 1", "a2 in 2", "a3 in 3"], _steps);
    }

    [Fact]
    public void Seconds_pass_in_the_first_frame_that_is_due()
    {
        IEnumerator<Wait?> Ticks()
        {
            while (true)
            {
                _steps.Add("");
                yield return Wait.Seconds(1 / 15f);
            }
        }
        _host.Run(Ticks());
        // Ten minutes at 30 frames a second are 9000 ticks and not one less.
        Frames(18000, 1 / 30f);
        Assert.Equal(9001, _steps.Count);
    }

    [Fact]
    public void No_seconds_mean_the_next_frame()
    {
        _host.Run(Steps("a", Wait.Seconds(0), Wait.Seconds(0)));
        Frames(2);
        Assert.Equal(["a0 in 0", "a1 in 1", "a2 in 2"], _steps);
    }

    [Fact]
    public void A_failing_step_ends_its_routine_only_and_is_logged()
    {
        List<LogKind> logged = [];
        EngineLog.Received += (_, _, kind) => logged.Add(kind);
        IEnumerator<Wait?> Failing()
        {
            yield return null;
            throw new InvalidOperationException();
        }
        Routine failing = _host.Run(Failing());
        _host.Run(Steps("a", null, null));
        Frames(2);
        Assert.Equal([LogKind.Exception], logged);
        Assert.True(failing.IsDone);
        Assert.Equal(3, _steps.Count);
    }

    [Theory]
    [InlineData("stopped", true)]
    [InlineData("destroyed", true)]
    [InlineData("inactive", false)]
    public void A_routine_ends_with_its_component_and_cleans_up(string what, bool ends)
    {
        bool cleaned = false;
        IEnumerator<Wait?> Endless()
        {
            try
            {
                while (true) yield return null;
            }
            finally
            {
                cleaned = true;
            }
        }
        Routine routine = _host.Run(Endless());
        Frames(1);
        if (what == "stopped") routine.Stop();
        else if (what == "destroyed") _host.Owner.Destroy();
        else _host.Owner.Active = false;
        Frames(1);
        Assert.Equal((ends, ends), (routine.IsDone, cleaned));
    }

    [Fact]
    public void A_routine_may_stop_itself()
    {
        Routine? self = null;
        IEnumerator<Wait?> Steps()
        {
            yield return null;
            self!.Stop();
            _steps.Add("rest of the step");
            yield return null;
            _steps.Add("never");
        }
        self = _host.Run(Steps());
        Frames(3);
        Assert.Equal("rest of the step", _steps.Single());
    }
}
