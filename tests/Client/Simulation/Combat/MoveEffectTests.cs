using System;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 stands at (5, 5) and looks along z. Role 2, an enemy, stands 3 units farther along x and looks back at it.</summary>
public sealed class MoveEffectTests : IDisposable
{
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

    private static string At(Role role) =>
        $"{Math.Round(role.model.coord.x.Raw / 65536.0)} {Math.Round(role.model.coord.z.Raw / 65536.0)}";

    private static bool IsFree(Role role) => role.model is { EnableSkill: true, EnableReceiveLeftJoystickOperation: true, EnableUnEffect: false, EnableFood: true };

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
    public void Roles_are_moved(string row, string end, int facing)
    {
        new Blow(_caster, $"{{ {row} }}") { At = new FixVec3(8, 0, 7) }.Hit(_target);
        _field.Run(11);
        Assert.Equal((end, facing, true), (At(_target), _target.model.Facing2Angle(), IsFree(_target)));
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(1, true)]
    public void A_push_goes_on_until_the_next_enemy_is_in_the_way(int team, bool isFriend)
    {
        _field.Place(_field.Add(3, team), Fix.Ratio(19, 2), 5);
        new Blow(_caster, "{ type = 3, speed = 50, t1 = 4, stopCondition = 0 }").Hit(_target);
        _field.Run(11);
        Assert.Equal(isFriend ? 10 : Fix.Ratio(17, 2), _target.model.coord.x);
    }

    [Theory]
    [InlineData(Push)]
    [InlineData(Throw)]
    [InlineData(Bounce)]
    [InlineData(Teleport)]
    public void Afterwards_they_can_neither_act_nor_be_reached_for_a_while(string row)
    {
        new Blow(_caster, $"{{ {row}, restoreTime = 4, unableEffectTime = 6 }}").Hit(_target);
        // The frame in which it arrives is the first.
        int still = 0, covered = 0;
        for (int i = 0; i < 20; i++)
        {
            _field.Run(1);
            if (_target.model.IsMoving()) continue;
            still += _target.model.EnableSkill ? 0 : 1;
            covered += _target.model.EnableUnEffect ? 1 : 0;
        }
        Assert.Equal((3, 5, true), (still, covered, IsFree(_target)));
    }

    [Theory]
    [InlineData(Push, "8 5", "5 7")]
    [InlineData(Throw, "8 5", "5 7")]
    [InlineData(Bounce, "8 5", "5 5")]
    [InlineData(Teleport, "10 5", "5 7")]
    public void Who_cant_be_interrupted_is_moved_by_itself_only(string row, string target, string caster)
    {
        _target.model.EnableNoInterrupt = _caster.model.EnableNoInterrupt = true;
        new Blow(_caster, $"{{ {row} }}").Hit(_target, _caster);
        bool isThrown = _target.model.triggerBounceRole == _caster;
        _field.Run(11);
        Assert.Equal((target, caster, row == Bounce, null), (At(_target), At(_caster), isThrown, _target.model.triggerBounceRole));
    }

    [Theory]
    [InlineData(Push, EventMessageType.Skill_AJP_ShiftComplete)]
    [InlineData(Throw, EventMessageType.Skill_AJP_CurveComplete)]
    public void Only_the_casters_own_arrival_lets_its_skill_go_on(string row, EventMessageType told)
    {
        int heard = 0;
        _field.Watch((_, _) => heard++, told);
        Blow blow = new Blow(_caster, $"{{ {row} }}").Hit(_target);
        _field.Run(11);
        Assert.Equal(0, heard);
        blow.Hit(_caster, _target);
        _field.Run(11);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_push_that_is_refused_leaves_its_target_walking_forward()
    {
        new Blow(_caster, $"{{ {Bounce} }}").Hit(_target);
        new Blow(_caster, $"{{ {Push}, toward = 2 }}").Hit(_target);
        _field.Run(11);
        _field.Directions[_target] = 0;
        _field.Run(2);
        Assert.Equal(0, _target.model.Facing2Angle());
    }

    [Fact]
    public void A_push_without_length_is_told_and_moves_nobody()
    {
        using LogLines log = new();
        new Blow(_caster, $"{{ {Push}, t1 = 0 }}").Hit(_target);
        Assert.Equal("ShiftEffect.doMove: Shift speed t0,t1,t2 can not be all empty !", Assert.Single(log));
        Assert.False(_target.model.IsMoving());
    }

    [Fact]
    public void Who_is_teleported_is_not_seen_on_the_way()
    {
        Seen view = new() { owner = _target, model = _target.model };
        _target.view = view;
        new Blow(_caster, $"{{ {Teleport} }}").Hit(_target).Hit(_target);
        Assert.False(view.IsShown);
        _field.Run(11);
        Assert.True(view.IsShown);
    }

    private sealed class Seen : RoleView
    {
        public bool IsShown { get; private set; } = true;
        public override void SetActive_Renderers(bool enable) => IsShown = enable;
    }
}
