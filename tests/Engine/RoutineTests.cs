/*
 * Tests when routines start, resume and end. A routine is an iterator that yields a Wait, or null
 * for the next frame, and runs on a Host component. Steps builds one from a list of waits and
 * notes the frame number of each resumption in _steps, while Frames advances the loop. Comparing
 * _steps then shows the order and the frame of every step.
 */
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

    /// <summary>
    /// Writes one entry before the first wait and one after each wait, so n waits give n + 1
    /// entries. "a2 in 3" means that the second wait of a ended in frame 3.
    /// </summary>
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
    public void Routines_start_at_once_and_continue_every_frame_in_the_same_order()
    {
        _host.Run(Steps("a", null, null));
        _host.Run(Steps("b", [null]));
        Frames(3);
        // The entries in frame 0 show that Run executes a routine up to its first yield before any
        // frame is stepped.
        Assert.Equal(["a0 in 0", "b0 in 0", "a1 in 1", "b1 in 1", "a2 in 2"], _steps);
    }

    [Fact]
    public void A_routine_that_is_started_by_another_one_continues_in_the_next_frame()
    {
        IEnumerator<Wait?> Outer()
        {
            yield return null;
            // The outer routine waits for the inner one. That one finishes in frame 2, and the
            // outer one goes on in frame 3.
            yield return _host.Run(Steps("inner", [null]));
            _steps.Add($"outer in {Time.Frame}");
        }
        _host.Run(Outer());
        Frames(4);
        Assert.Equal(["inner0 in 1", "inner1 in 2", "outer in 3"], _steps);
    }

    [Fact]
    public void A_routine_can_wait_for_the_end_of_the_frame_only_once_per_frame()
    {
        // The second wait is requested at the end of frame 1 and must last until the end of frame
        // 2, or else both would pass in one frame.
        _host.Run(Steps("a", Wait.EndOfFrame, Wait.EndOfFrame, null));
        Frames(3);
        Assert.Equal(["a0 in 0", "a1 in 1", "a2 in 2", "a3 in 3"], _steps);
    }

    [Fact]
    public void A_routine_that_waits_repeatedly_does_not_fall_behind()
    {
        IEnumerator<Wait?> Ticks()
        {
            while (true)
            {
                _steps.Add("");
                // Each wait spans two frames of 1/30 second, so 18000 frames give 9000 ticks. If
                // rounding errors added up or pushed a wait into a third frame, the count would be
                // lower.
                yield return Wait.Seconds(1 / 15f);
            }
        }
        _host.Run(Ticks());
        // After the first tick, exactly 9000 more must follow in ten minutes.
        Frames(18000, 1 / 30f);
        Assert.Equal(9001, _steps.Count);
    }

    [Fact]
    public void A_routine_that_waits_for_zero_seconds_continues_in_the_next_frame()
    {
        _host.Run(Steps("a", Wait.Seconds(0), Wait.Seconds(0)));
        Frames(2);
        Assert.Equal(["a0 in 0", "a1 in 1", "a2 in 2"], _steps);
    }

    [Fact]
    public void An_error_in_a_routine_is_logged_and_ends_only_that_routine()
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
        // The other routine still wrote its three entries, one at the start and one in each frame.
        Assert.Equal(3, _steps.Count);
    }

    [Theory]
    [InlineData("stopped", true)]
    [InlineData("destroyed", true)]
    [InlineData("inactive", false)]
    public void A_routine_runs_until_it_is_stopped_or_its_object_is_destroyed(string what, bool ends)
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
                // A finally block of a suspended iterator runs when the iterator is disposed, so
                // this flag shows that an ended routine is also cleaned up. Hiding the object
                // neither ends nor disposes it.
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
            // This yield is needed because Run executes the first part at once, before its result
            // has been assigned to self.
            yield return null;
            // Stopping doesn't interrupt the current step. The code runs on to the next yield and
            // isn't resumed after it.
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
