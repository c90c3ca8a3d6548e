/*
 * Tests the timers that run game actions after a number of frames. The constructor begins a battle
 * and resets its timer manager, so every test starts with no timers. Tests create timers through
 * FramerUtil and call Simulate once per frame, then compare what fired or how the role's counters
 * changed.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class FramerTests
{
    private readonly FramerManager _framers;

    public FramerTests()
    {
        Battle.Begin();
        _framers = GameMain.s_framers;
        _framers.Init();
    }

    /// <summary>
    /// A repeat of 0 means without end, so that timer is still counted afterwards, and -1 means
    /// never. An immediate firing uses up one repeat: a delay of 3 with two repeats fires in frames
    /// 1 and 3.
    /// </summary>
    [Theory]
    [InlineData(3, 1, false, "3")]
    [InlineData(0, 2, false, "1 2")]
    [InlineData(3, 2, true, "1 3")]
    [InlineData(3, 0, true, "1 3 6 9")]
    [InlineData(5, -1, false, "")]
    public void A_timer_fires_after_its_delay_and_repeats_as_configured(int delay, int repeat, bool immediately, string expected)
    {
        var fired = new List<int>();
        int frame = 0;
        FramerUtil.CreateFramer(FramerType.SummonEffect, delay, () => fired.Add(frame), 0, repeat, immediately);
        for (frame = 1; frame <= 10; frame++) _framers.Simulate();
        Assert.Equal(expected, string.Join(' ', fired));
        Assert.Equal(repeat == 0 ? 1 : 0, _framers.Count());
    }

    /// <summary>
    /// Lower numbers run first, and equal ones run in order of creation. A timer made during a
    /// frame waits for the next one, even if its priority would put it ahead.
    /// </summary>
    [Fact]
    public void Timers_that_fire_in_the_same_frame_run_in_order_of_priority()
    {
        var order = new List<string>();
        void Make(string name, int priority) => FramerUtil.CreateFramer(FramerType.SummonEffect, 1, () =>
        {
            order.Add(name);
            if (name == "first") Make("late", -1);
        }, priority, 1, false);
        Make("last", 1);
        Make("first", 0);
        Make("second", 0);
        _framers.Simulate();
        Assert.Equal("first second last", string.Join(' ', order));
        _framers.Simulate();
        Assert.Equal("late", order.Last());
    }

    [Fact]
    public void Restrictions_on_moving_and_using_skills_end_after_a_set_number_of_frames()
    {
        Role role = GameMain.s_gameRole.newRole();
        RoleModel model = role.model;
        // A duration of 0 must not leave a timer or a restriction behind.
        FramerUtil.CreateFramer_Hp_RestoreTime(role, 0);
        Assert.Equal(0, _framers.Count());

        FramerUtil.CreateFramer_Hp_RestoreTime(role, 2);
        FramerUtil.CreateFramer_Move_RestoreTime(role, FramerType.ShiftEffect_RestoreTime, 1);
        FramerUtil.CreateFramer_UnableEffectTime(role, FramerType.ShiftEffect_UnableEffectTime, 1);
        // Restrictions add up as negative counters, and each timer gives back its own share when
        // it ends. EnableUnEffectCount works the other way round: it is untouched at first and
        // drops when its delay is over.
        Assert.Equal((-2, -1, -2, 0), (model.EnableReceiveLeftJoystickOperationCount, model.EnableMoveCount, model.EnableSkillCount, model.EnableUnEffectCount));
        _framers.Simulate();
        Assert.Equal((-1, -1, -1, -1), (model.EnableReceiveLeftJoystickOperationCount, model.EnableMoveCount, model.EnableSkillCount, model.EnableUnEffectCount));
        _framers.Simulate();
        Assert.Equal((0, 0, 0, -1), (model.EnableReceiveLeftJoystickOperationCount, model.EnableMoveCount, model.EnableSkillCount, model.EnableUnEffectCount));
        Assert.Equal(0, GameMain.s_framers.GetHash());
    }
}
