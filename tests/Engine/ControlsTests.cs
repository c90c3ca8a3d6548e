/*
 * Sends raw input through a NullBackend into an EngineLoop and checks the touches and keys that
 * Controls reports frame by frame. Frame does the work: it queues the input, runs one step and
 * describes the fingers as text. Frames build on each other within a test, so the order of its
 * calls matters.
 */
using System;
using System.Linq;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ControlsTests : IDisposable
{
    private readonly NullBackend _backend = new();
    private readonly EngineLoop _loop;

    public ControlsTests() => _loop = new(_backend, new EngineOptions());

    public void Dispose() => _loop.Dispose();

    private string Frame(params RawInput[] input)
    {
        _backend.Input.AddRange(input);
        _loop.Step(0);
        // Each finger reads as id, phase, x and the x distance moved since the last frame; "0
        // Moved 40 30" is finger 0 at 40 after coming from 10.
        return string.Join(", ", Controls.Fingers.Select(f => $"{f.Id} {f.Phase} {f.Position.X} {f.Moved.X}"));
    }

    private static RawInput Press(int id, float x) => new(RawInputKind.Press, id, new(x, 0));
    private static RawInput Move(int id, float x) => new(RawInputKind.Move, id, new(x, 0));
    private static RawInput Release(int id, float x) => new(RawInputKind.Release, id, new(x, 0));

    [Fact]
    public void A_touch_is_reported_in_every_frame_until_it_ends()
    {
        // Moving without a press, as a mouse does, makes no touch.
        Assert.Equal("", Frame(Move(0, 5)));
        Assert.Equal("0 Began 10 0", Frame(Press(0, 10)));
        Assert.Equal("0 Stationary 10 0", Frame());
        Assert.Equal("0 Moved 40 30, 1 Began 7 0", Frame(Move(0, 20), Press(1, 7), Move(0, 40)));
        // The movement up to the release counts too: from 40 over 45 to 50 gives 10.
        Assert.Equal("0 Ended 50 10, 1 Stationary 7 0", Frame(Move(0, 45), Release(0, 50)));
        Assert.Equal("1 Stationary 7 0", Frame());
    }

    [Fact]
    public void Several_taps_within_one_frame_are_reported_one_after_the_other()
    {
        // A finger shows one phase per frame, so the release and the second tap wait for later
        // frames. The move to 25 waits as well, until the second tap has been seen to begin.
        Assert.Equal("0 Began 10 0", Frame(Press(0, 10), Release(0, 12), Press(0, 20), Move(0, 25)));
        Assert.Equal("0 Ended 12 2", Frame());
        Assert.Equal("0 Began 20 0", Frame());
        Assert.Equal("0 Moved 25 5", Frame());
    }

    [Fact]
    public void All_touches_are_cancelled_when_the_window_loses_focus()
    {
        Frame(Press(0, 1), Press(1, 2), new(RawInputKind.KeyDown, (int)Key.W));
        Assert.True(Controls.IsHeld(Key.W));
        // Finger 2 went down in this same frame, so it first reports Began and is cancelled one
        // frame later.
        Assert.Equal("0 Cancelled 1 0, 1 Cancelled 2 0, 2 Began 3 0", Frame(Press(2, 3), new(RawInputKind.FocusLost)));
        Assert.Equal("2 Cancelled 3 0", Frame());
        Assert.False(Controls.IsHeld(Key.W));
        // The late release of a cancelled finger has no effect.
        Assert.Equal("", Frame(Release(0, 1)));
    }

    [Fact]
    public void Key_presses_can_be_mapped_to_touches_in_the_same_frame()
    {
        // The handler runs after the frame's keys are read and before its touches are reported.
        Controls.Mapping += () =>
        {
            if (Controls.IsHeld(Key.D)) Controls.Press(100, new(50, 50));
            else Controls.Release(100, new(50, 50));
        };
        Assert.Equal("100 Began 50 0", Frame(new RawInput(RawInputKind.KeyDown, (int)Key.D)));
        Assert.Equal("100 Ended 50 0", Frame(new RawInput(RawInputKind.KeyUp, (int)Key.D)));
    }

    [Fact]
    public void A_key_that_is_pressed_and_released_within_a_frame_counts_as_pressed()
    {
        Frame(new(RawInputKind.KeyDown, (int)Key.BackQuote), new(RawInputKind.KeyUp, (int)Key.BackQuote));
        // Held describes the state at the end of the frame, so only WentDown reveals such a short
        // press.
        Assert.Equal((true, false), (Controls.WentDown(Key.BackQuote), Controls.IsHeld(Key.BackQuote)));
        Frame();
        Assert.False(Controls.WentDown(Key.BackQuote));
    }
}
