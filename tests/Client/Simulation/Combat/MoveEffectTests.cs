/*
 * Checks the effects that move a role against its will: push, throw, bounce and teleport. Each
 * test hits with one of the constant rows, runs enough logic frames for the move to end, and then
 * compares position, facing and the flags that let a role act. The constructor's positions matter,
 * because the expected end points follow from role 2 standing 3 units from role 1 in the direction
 * of +x.
 */
using System;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 stands at (5, 5) and faces +z. Role 2, an enemy, stands at (8, 5) and faces role 1.</summary>
public sealed class MoveEffectTests : IDisposable
{
    /// <summary>
    /// Covers 4 frames at speed 50, which is 200 or 2 units on the map, the same as the distance of
    /// Throw and Teleport. Tests append keys to these rows, and a repeated key such as t1 = 0 has
    /// to win over the earlier one.
    /// </summary>
    private const string Push = "type = 3, speed = 50, t1 = 4, stopCondition = 1";
    private const string Throw = "type = 4, distance = 200, duration = 9, top = 100";
    private const string Bounce = "type = 9, duration = 9, height = 100";
    private const string Teleport = "type = 12, distance = 200, duration = 9";

    private readonly Field _field = new();
    private readonly Role _caster;
    private readonly Role _target;

    public MoveEffectTests()
    {
        _caster = _field.Add(1);
        _target = _field.Add(2, team: 2, isShown: true);
        _field.Place(_caster, 5, 5).Place(_target, 8, 5);
        _caster.model.ChangeFacing(90);
        _target.model.ChangeFacing(180);
    }

    public void Dispose() => _field.Dispose();

    /// <summary>
    /// Coordinates are fixed-point numbers with 16 fractional bits, hence the division by 65536.
    /// Rounding hides small deviations but also half units: 8.5 becomes 8.
    /// </summary>
    private static string At(Role role) =>
        $"{Math.Round(role.model.coord.x.Raw / 65536.0)} {Math.Round(role.model.coord.z.Raw / 65536.0)}";

    /// <summary>
    /// EnableUnEffect is the odd one out: it is true while effects can't reach the role, so a free
    /// role has it off.
    /// </summary>
    private static bool IsFree(Role role) => role.model is { EnableSkill: true, EnableReceiveLeftJoystickOperation: true, EnableUnEffect: false, EnableFood: true };

    /// <summary>
    /// Without a direction the target moves away from the attacker, to +x. Direction 1 follows the
    /// attacker's facing (+z), and 3 leads away from the point (8, 7) set below. A moved role turns
    /// to where it really goes, so speed -50 with direction 2 ends at facing 0, while toward = 2
    /// and a bounce leave it at 180. Without a distance it stays in place but still turns.
    /// </summary>
    [Theory]
    [InlineData(Push, "10 5", 0)]
    [InlineData(Push + ", toward = 2", "10 5", 180)]
    [InlineData(Push + ", direction = 1", "8 7", 90)]
    [InlineData(Push + ", direction = 2", "6 5", 180)]
    [InlineData(Push + ", direction = 3", "8 3", 269)]
    [InlineData(Push + ", direction = 2, speed = -50", "10 5", 0)]
    [InlineData(Throw, "10 5", 0)]
    [InlineData(Throw + ", direction = 1", "8 7", 90)]
    [InlineData(Throw + ", distance = nil", "8 5", 0)]
    [InlineData(Bounce, "8 5", 180)]
    [InlineData(Teleport, "10 5", 0)]
    [InlineData(Teleport + ", distance = nil", "8 5", 0)]
    public void Skills_can_push_throw_bounce_and_teleport_roles(string row, string end, int facing)
    {
        new TestEffects(_caster, $"{{ {row} }}") { At = new FixVec3(8, 0, 7) }.Hit(_target);
        _field.Run(11);
        Assert.Equal((end, facing, true), (At(_target), _target.model.Facing2Angle(), IsFree(_target)));
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(1, true)]
    public void Teammates_of_the_attacker_do_not_stop_a_pushed_role_but_enemies_do(int team, bool isFriend)
    {
        // Role 3 blocks the way at x = 9.5. What counts is its relation to the attacker: in team 2
        // it stops the push although it is a teammate of the pushed role.
        _field.Place(_field.Add(3, team), Fix.Ratio(19, 2), 5);
        new TestEffects(_caster, "{ type = 3, speed = 50, t1 = 4, stopCondition = 0 }").Hit(_target);
        _field.Run(11);
        // Compares exact coordinates, as At would round 8.5 to 8. The blocked role gets just one
        // step of 0.5 far.
        Assert.Equal(isFriend ? 10 : Fix.Ratio(17, 2), _target.model.coord.x);
    }

    [Theory]
    [InlineData(Push)]
    [InlineData(Throw)]
    [InlineData(Bounce)]
    [InlineData(Teleport)]
    public void After_a_forced_move_a_role_can_neither_act_nor_be_hit_for_a_while(string row)
    {
        new TestEffects(_caster, $"{{ {row}, restoreTime = 4, unableEffectTime = 6 }}").Hit(_target);
        // restoreTime (4) and unableEffectTime (6) include the logic frame in which the role arrives, so they end 3 and 5 frames later.
        int helpless = 0, shielded = 0;
        for (int i = 0; i < 20; i++)
        {
            _field.Run(1);
            // Frames in flight don't count, so both counters start with the frame of the arrival.
            if (_target.model.IsMoving()) continue;
            helpless += _target.model.EnableSkill ? 0 : 1;
            shielded += _target.model.EnableUnEffect ? 1 : 0;
        }
        Assert.Equal((3, 5, true), (helpless, shielded, IsFree(_target)));
    }

    [Theory]
    [InlineData(Push, "8 5", "5 7")]
    [InlineData(Throw, "8 5", "5 7")]
    [InlineData(Bounce, "8 5", "5 5")]
    [InlineData(Teleport, "10 5", "5 7")]
    public void Others_can_bounce_or_teleport_but_not_push_a_role_that_cannot_be_interrupted(string row, string target, string caster)
    {
        _target.model.EnableNoInterrupt = _caster.model.EnableNoInterrupt = true;
        // The attacker also hits itself. Its own push and throw still work despite
        // EnableNoInterrupt and carry it along its facing, from (5, 5) to (5, 7).
        new TestEffects(_caster, $"{{ {row} }}").Hit(_target, _caster);
        // Has to be read before the frames run, because triggerBounceRole is null again after the
        // landing.
        bool isThrown = _target.model.triggerBounceRole == _caster;
        _field.Run(11);
        Assert.Equal((target, caster, row == Bounce, null), (At(_target), At(_caster), isThrown, _target.model.triggerBounceRole));
    }

    [Theory]
    [InlineData(Push, EventMessageType.Skill_AJP_ShiftComplete)]
    [InlineData(Throw, EventMessageType.Skill_AJP_CurveComplete)]
    public void A_skill_is_notified_when_its_caster_arrives_but_not_when_a_target_does(string row, EventMessageType completion)
    {
        int count = 0;
        _field.Watch((_, _) => count++, completion);
        TestEffects effects = new TestEffects(_caster, $"{{ {row} }}").Hit(_target);
        _field.Run(11);
        Assert.Equal(0, count);
        // Both roles arrive this time, yet the count rises by one only, for the caster.
        effects.Hit(_caster, _target);
        _field.Run(11);
        Assert.Equal(1, count);
    }

    [Fact]
    public void A_role_still_faces_the_way_it_walks_after_a_push_without_effect()
    {
        new TestEffects(_caster, $"{{ {Bounce} }}").Hit(_target);
        // Hits while the bounce of 9 frames is still under way. Its toward = 2 must not linger and
        // keep the role from turning when it walks.
        new TestEffects(_caster, $"{{ {Push}, toward = 2 }}").Hit(_target);
        _field.Run(11);
        _field.Directions[_target] = 0;
        _field.Run(2);
        Assert.Equal(0, _target.model.Facing2Angle());
    }

    [Fact]
    public void A_push_without_a_duration_is_logged_and_moves_nobody()
    {
        using LogLines log = new();
        new TestEffects(_caster, $"{{ {Push}, t1 = 0 }}").Hit(_target);
        Assert.Equal("ShiftEffect.doMove: Shift speed t0,t1,t2 can not be all empty !", Assert.Single(log));
        Assert.False(_target.model.IsMoving());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_role_is_invisible_until_its_teleport_ends_or_is_stopped(bool isStopped)
    {
        RecordingView view = new() { owner = _target, model = _target.model };
        _target.view = _target.model.view = view;
        _target.model.initCurve();
        // The second teleport hits during the first one. The role must still become visible again
        // at the end.
        new TestEffects(_caster, $"{{ {Teleport} }}").Hit(_target).Hit(_target);
        Assert.False(view.IsShown);
        if (isStopped) _target.model.StopMove();
        else _field.Run(11);
        Assert.True(view.IsShown);
    }

    [Theory]
    [InlineData(Push + ", toward = 2")]
    [InlineData(Throw + ", toward = 2")]
    [InlineData(Bounce)]
    public void A_role_whose_forced_move_is_stopped_is_no_longer_affected_by_it(string row)
    {
        new TestEffects(_caster, $"{{ {row} }}").Hit(_target);
        _field.Run(3);
        // After 3 frames each of these moves is still running, as the shortest takes 4.
        _target.model.StopMove();
        _field.Directions[_target] = 0;
        _field.Run(2);
        Assert.Equal((0, null, true), (_target.model.Facing2Angle(), _target.model.triggerBounceRole, IsFree(_target)));
    }

    private sealed class RecordingView : RoleView
    {
        /// <summary>
        /// Starts as true, so that false proves that the teleport has hidden the role.
        /// </summary>
        public bool IsShown { get; private set; } = true;
        public override void SetActive_Renderers(bool enable) => IsShown = enable;
    }
}
