/*
 * Runs the battle simulation frame by frame to check what effect states do to a role and when they
 * end. The constructor puts a caster and an enemy target on a new field, and Apply turns short
 * config rows into one effect that hits a role. The tests then step the field with Run and compare
 * the target's traits, components or position before, during and after the state. Their frame
 * counts rest on one rule: a state with a duration of n is gone after n + 1 frames. The field
 * belongs to one test case, but GameMain is global, so the UI root set there has to be taken out
 * again.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Role 1 applies states to role 2, an enemy.</summary>
public sealed class EffectStateTests : IDisposable
{
    private readonly Field _field = new();
    private readonly Role _caster;
    private readonly Role _target;

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so states and positions don't
    /// carry over, and Dispose runs after each case.
    /// </summary>
    public EffectStateTests()
    {
        _caster = _field.Add(1);
        _target = _field.Add(2, team: 2, isShown: true);
    }

    public void Dispose() => _field.Dispose();

    /// <summary>
    /// Wraps each row in braces and joins them into one effect: "type = 4, duration = 3" becomes {
    /// type = 5, states = { { type = 4, duration = 3 } } }. The outer type belongs to the effect,
    /// the inner one to the state. Several rows arrive with the same hit, so their durations count
    /// from the same moment.
    /// </summary>
    private void Apply(Role target, params string[] rows) =>
        new TestEffects(_caster, $"{{ type = 5, states = {{ {string.Join(", ", rows.Select(row => $"{{ {row} }}"))} }} }}").Hit(target);

    [Theory]
    [InlineData("AttributeState", "attr = 'AttrSpeedBonus', value = 20", "AttrSpeedBonus 20")]
    [InlineData("AttributeState", "attr = 'VisionInGrass', value = 2", "VisionInGrass 3")]
    [InlineData("AttributeState", "attr = 'Strength', value = 20", "")]
    [InlineData("SleepState", "", "Move -1, Rotation -1, Food -1, Star -1, Skill -1")]
    [InlineData("StunState", "", "Move -1, Rotation -1, ReceiveLeftJoystickOperation -1, Food -1, Star -1, Skill -1")]
    [InlineData("MoveLockState", "", "Move -1, Food -1, Star -1")]
    [InlineData("TiredState", "", "Skill -1")]
    [InlineData("FearState", "", "ResetAngle -1, Tool -1, Skill -1")]
    [InlineData("FearState", "canStop = true", "Tool -1, Skill -1")]
    [InlineData("ChaosState", "", "ReceiveLeftJoystickOperation -1, Food -1, Star -1, Skill -1")]
    [InlineData("FascinatedState", "", "ReceiveLeftJoystickOperation -1, Food -1, Star -1, Skill -1")]
    [InlineData("OppositeMoveState", "", "OppsiteMove 0, oppsite_move")]
    [InlineData("FlyState", "takeoff = 2, landing = 2, top = 300", "ReceiveLeftJoystickOperation -1, Food -1, Star -1, Dead -1, Skill -1, fly, Fly, Curve")]
    [InlineData("FlyState", "duration = 0, exp_duration = 'sum(4, 5)', landing = 2", "ReceiveLeftJoystickOperation -1, Food -1, Star -1, Dead -1, Skill -1, fly, Fly, Curve")]
    [InlineData("SwimState", "", "swim, swimFrames 9")]
    [InlineData("InvisibleState", "", "")]
    [InlineData("InvincibleState", "", "Invincible 0")]
    [InlineData("ImmuneState", "states = { 'cold', 'wet' }", "no cold, no wet")]
    [InlineData("NoInterruptState", "", "NoInterrupt 0")]
    [InlineData("SquashState", "squashDuration = 7", "Squash 0, SquashDuration 7")]
    [InlineData("DestroyColliderState", "value = 5", "destroy_collider, EnableDestroyCollider 5")]
    [InlineData("ScreenBlockState", "", "")]
    [InlineData("TagState", "tags = { 'boss' }", "boss")]
    // The role already has this tag permanently.
    [InlineData("TagState", "tags = { 'role' }", "")]
    [InlineData("AuraState", "radius = 100", "")]
    [InlineData("ScorchState", "", "")]
    [InlineData("FreezeState", "freezeType = 1", "")]
    [InlineData("FlatState", "", "")]
    public void A_state_such_as_stun_changes_a_role_only_until_it_ends(string state, string keys, string changes)
    {
        // The traits are copied into an array now, because the role is about to change.
        string[] before = [.. Traits.Of(_target)];
        // Looking up the type by name keeps the rows independent of its number. The keys come last
        // so that a row can replace the duration; the formula 'sum(4, 5)' in the second FlyState
        // row gives 9 again. Empty keys leave a trailing comma, which a Lua table permits.
        Apply(_target, $"type = {Array.IndexOf(EffectStateManager.s_aEffectStateNames, state)}, duration = 9, {keys}");
        Assert.True(_target.HasEffectState(state));
        // Except finds traits that are new or have a new value. A trait that only disappeared
        // would not show up here.
        Assert.Equal(changes, string.Join(", ", Traits.Of(_target).Except(before)));
        // The message says 10 although the duration is 9, because the extra frame counts too.
        if (!_target.model.EnableSkill && !_target.model.IsMoving())
            Assert.Equal($"the role can't use skills because of {state}, for 10 more logic frames", SkillRefusal.State(new() { role = _target }));
        _field.Run(9);
        Assert.True(_target.HasEffectState(state));
        _field.Run(1);
        Assert.Empty(_target.Components);
        // After the end of the state, a flying role still has to land.
        _field.Run(4);
        Assert.Equal(before, Traits.Of(_target));
        // This map is global, so a state could stay registered here even after the role has
        // dropped its component.
        Assert.All(GameMain.s_states.mapActives.Values, Assert.Empty);
    }

    /// <summary>
    /// A formula replaces the plain duration: 'sum(2,3)' gives 5, so the state lasts 6 frames, not
    /// 4. Zero and negative durations still last one frame.
    /// </summary>
    [Theory]
    [InlineData("duration = 0", 1)]
    [InlineData("duration = -1", 1)]
    [InlineData("duration = 3", 4)]
    [InlineData("duration = 3, exp_duration = 'sum(2,3)'", 6)]
    public void A_state_lasts_one_frame_longer_than_its_configured_duration(string duration, int frames)
    {
        // This state blocks skills, so EnableSkill shows whether it is still active. With one
        // expected frame, the first check comes right after the hit, as Run(0) doesn't advance.
        Apply(_target, "type = 4, " + duration);
        _field.Run(frames - 1);
        Assert.False(_target.model.EnableSkill);
        _field.Run(1);
        Assert.True(_target.model.EnableSkill);
    }

    [Fact]
    public void A_role_cannot_move_until_every_state_that_prevents_movement_has_ended()
    {
        Apply(_target, "type = 2, duration = 5", "type = 3, duration = 10");
        _field.Run(6);
        // The first state ended after 6 frames and gave back skills and rotation. Movement and
        // food stay blocked by the second one, which ends after 11, so a block must not be lifted
        // by the first state that ends.
        Assert.Equal((false, false, true, true), Controls());
        _field.Run(5);
        Assert.Equal((true, true, true, true), Controls());

        (bool, bool, bool, bool) Controls() =>
            (_target.model.EnableMove, _target.model.EnableFood, _target.model.EnableSkill, _target.model.EnableRotation);
    }

    [Theory]
    [InlineData("type = 1")]
    [InlineData("type = 2")]
    public void A_role_that_cannot_be_interrupted_cannot_be_stunned_or_put_to_sleep(string state)
    {
        string[] before = [.. Traits.Of(_target)];
        Apply(_target, "type = 14, duration = 3", state + ", duration = 9");
        // The stun lasts longer than the protection. It still has no effect, and its end changes nothing.
        _field.Run(5);
        Assert.Single(_target.Components);
        Assert.Equal(before, Traits.Of(_target));
        _field.Run(5);
        Assert.Empty(_target.Components);
        Assert.Equal(before, Traits.Of(_target));
    }

    [Fact]
    public void Death_ends_all_states_while_a_hit_ends_only_sleep()
    {
        string[] before = [.. Traits.Of(_target)];
        Apply(_target, "type = 1, duration = 90", "type = 0, duration = 90, attr = 'AttrHpMaxBonus', value = 10");
        Field.Hit(_target, _caster, 1);
        Assert.Equal("AttributeState", Assert.Single(_target.Components).name);
        // The bonus is a percentage: 1000 HP plus 10 percent.
        Assert.Equal(1100, _target.model.MaxHP);
        Apply(_target, "type = 2, duration = 90", "type = 18, duration = 90, tags = { 'boss' }");
        // The damage must exceed the raised maximum of 1100 HP to kill the role.
        Field.Hit(_target, _caster, 2000);
        Assert.Empty(_target.Components);
        Assert.Equal(1000, _target.model.MaxHP);
        _field.Run(60);
        Assert.True(_target.model.Alive);
        Assert.Equal(before, Traits.Of(_target));
    }

    [Fact]
    public void States_cannot_reduce_an_attribute_by_more_than_100_percent()
    {
        string[] attributes = ["AttrSpeedBonus", "AttrHpMaxBonus", "AttrCollectRadiusBonus"];
        // Each attribute gets two states of -60, which add up to -120 percent and would turn it
        // negative without a limit.
        Apply(_target, [.. attributes.Concat(attributes).Select(name => $"type = 0, duration = 9, attr = '{name}', value = -60")]);
        FixVec3 start = _target.model.coord;
        _field.Directions[_target] = 0;
        _field.Run(9);
        // Speed and radius drop to 0, but one hit point remains. The states are still active in
        // frame 9 and end in frame 10.
        Assert.Equal((start, 1, 0), (_target.model.coord, _target.model.MaxHP, _target.model.CatchRadius));
        _field.Run(3);
        Assert.True(_target.model.coord.x > start.x);
        Assert.Equal((1000, 1), (_target.model.MaxHP, _target.model.CatchRadius));
    }

    [Theory]
    [InlineData("type = 13, states = { 'cold' }", "no cold")]
    [InlineData("type = 18, tags = { 'boss' }", "boss")]
    public void A_tag_or_immunity_given_by_two_states_ends_with_the_first_of_them(string row, string mark)
    {
        Apply(_target, row + ", duration = 3", row + ", duration = 9");
        Assert.Single(Traits.Of(_target), mark);
        // Unlike blocks on movement, marks aren't counted. The state with a duration of 3 takes
        // the mark away in frame 4, although the other one is still there.
        _field.Run(4);
        Assert.Single(_target.Components);
        Assert.DoesNotContain(mark, Traits.Of(_target));
    }

    [Fact]
    public void A_dive_lets_a_role_swim_until_the_state_of_the_last_dive_ends()
    {
        for (int dive = 0; dive < 2; dive++)
        {
            GameMain.s_eventManager.Send(EventMessageType.RoleUseSwim, new() { [EventKey.RoleID] = _target.id });
            Assert.True(_target.HasTag(TagType.Swim));
            // The durations are 5 and 10 and no frame passes between the dives, so the states end
            // in frames 6 and 11. The tag must survive the first end.
            Apply(_target, $"type = 10, duration = {5 + dive * 5}");
        }
        _field.Run(10);
        Assert.True(_target.HasTag(TagType.Swim));
        _field.Run(1);
        Assert.False(_target.HasTag(TagType.Swim));
    }

    [Fact]
    public void A_role_that_dies_as_it_dives_cannot_swim_after_its_respawn()
    {
        _target.AddHP(-1000, null);
        // The role is already dead here, and no swim state follows whose end could take the tag
        // away.
        GameMain.s_eventManager.Send(EventMessageType.RoleUseSwim, new() { [EventKey.RoleID] = _target.id });
        _field.Run(_field.Match.revive_frame);
        Assert.Equal((true, false), (_target.model.Alive, _target.HasTag(TagType.Swim)));
    }

    [Fact]
    public void A_confused_role_takes_the_same_random_path_on_every_client()
    {
        List<(int, int)> draws = [];
        MathUtil.SetRandomSeed(7, (_, value, type, _, _) => draws.Add(((int)type, value)));
        FixVec3 start = _target.model.coord;
        Apply(_target, "type = 6, duration = 60");
        _field.Run(1);
        Assert.Equal([(int)RandomType.Skill_EChaosState_Counter, (int)RandomType.Skill_EChaosState_Angle], draws.Select(draw => draw.Item1));
        Assert.Equal(draws[1].Item2, _target.model.Angle);
        // The first number drawn is a waiting time, the second the new angle. If the first is 5,
        // the next pair is drawn in frame 7: one frame for the first draw, five of waiting, one
        // more.
        _field.Run(draws[0].Item2);
        Assert.Equal(2, draws.Count);
        _field.Run(1);
        Assert.Equal(4, draws.Count);
        Assert.NotEqual(start, _target.model.coord);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("type = 5, duration = 20", true)]
    [InlineData("type = 5, duration = 20, canStop = true", false)]
    public void A_fascinated_role_faces_the_caster_but_walks_there_only_if_also_afraid(string fear, bool walks)
    {
        _target.ChangePos(new(12, 0, 5));
        // Without fear the second row is an empty table. Both states outlast the 5 frames that are
        // run.
        Apply(_target, "type = 7, duration = 20", fear);
        _field.Run(5);
        Assert.Equal(180, _target.model.Facing2Angle());
        Assert.Equal(walks, _target.model.coord.x < 12);
    }

    [Fact]
    public void A_frightened_role_keeps_running_in_the_direction_that_it_faces()
    {
        _target.model.ChangeFacing(90);
        Fix start = _target.model.coord.z;
        Apply(_target, "type = 5, duration = 10");
        _field.Run(11);
        // Facing 90 points along +z. No direction was entered for this role, so the movement comes
        // from the state alone.
        Assert.True(_target.model.coord.z > start + Fix.Ratio(9, 10));
        _field.Run(2);
        Assert.False(_target.model.IsMove());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_state_covers_the_screen_only_until_it_or_the_battle_ends(bool endsBattle)
    {
        SceneObject screen = new("Screen");
        // The UI root and hasViews must be set before the state is applied, because the cover is
        // checked right after the hit.
        GameMain.s_uiRoot = screen.Add<WidgetRoot>();
        _field.Battle.hasViews = true;
        Apply(_target, "type = 17, duration = 5");
        Assert.True(IsCovered());
        if (endsBattle) _field.Battle.Leave();
        else _target.RemoveAllEffectStates();
        Assert.False(IsCovered());
        (GameMain.s_uiRoot, _field.Battle.hasViews) = (null, false);
        screen.Destroy();
    }

    private static bool IsCovered()
    {
        WidgetLayers layers = new();
        Painter2D painter = new();
        layers.Collect();
        layers.Paint(painter);
        // One painted area must contain both opposite corners of the screen. Two areas that cover
        // half of it each don't count.
        return painter.Commands.ToArray().Any(part => part.Area.Contains(Vector2.Zero) && part.Area.Contains(EngineOptions.DesignSize));
    }
}
