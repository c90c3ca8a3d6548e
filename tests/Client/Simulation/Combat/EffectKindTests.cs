/*
 * Checks effects by running small table rows, written as text, against a field with three roles.
 * TestEffects parses a row for a caster, and its Hit method applies the effects to the given
 * targets. The tests then compare the models of the roles, the states among their components, the
 * events recorded by the field or the lines in the log. The constructor builds a new field for
 * every test case. Some tests first replace parts of the surroundings, such as the camera or the
 * battle mode, because the effects read these when they hit.
 */
using System;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Tests effects other than damage and movement. Role 1, the local player, is the caster. Roles 2 and 3 are enemies.</summary>
public sealed class EffectKindTests : IDisposable
{
    private readonly Field _field = new();
    private readonly Role _caster;
    private readonly Role _target;
    private readonly Role _other;

    public EffectKindTests()
    {
        _caster = _field.Add(1, type: RoleType.Player);
        _target = _field.Add(2, team: 2);
        _other = _field.Add(3, team: 2);
    }

    public void Dispose() => _field.Dispose();

    /// <summary>Each class sets its own Type, which must match the number that the tables use for it.</summary>
    [Fact]
    public void Each_type_number_in_the_tables_creates_the_matching_effect_or_state()
    {
        // The slice leaves out the highest number of the enum, for which no effect is requested.
        Assert.All(Enum.GetValues<EffectType>()[..^1], type => Assert.Equal(type, new EffectManager().CreateEffect(type).Type));
        EffectStateManager states = new();
        // Fill has to come first, since the next line inspects the free states it has put into
        // mapFrees.
        states.Fill();
        Assert.All(states.mapFrees, kind => Assert.All(kind.Value, state => Assert.Equal(kind.Key, state.Type)));
    }

    [Fact]
    public void An_energy_effect_drains_the_target_and_not_the_attacker()
    {
        _field.Watch(EventMessageType.RoleEnergyReduce);
        // The energy falls from 100 to 70, so the expression decides and the plain value of 9 is
        // not used.
        new TestEffects(_caster, "{ type = 1, value = 9, exp_value = 'minus(30)' }").Hit(_target);
        Assert.Equal((70, 100), (_target.model.Energy, _caster.model.Energy));
        Assert.Equal(["RoleEnergyReduce 2"], _field.Events);
    }

    /// <summary>
    /// The charge starts at 50 and the effect runs once for each of two targets. Value 5 with 20
    /// percent of the maximum of 100 adds the larger number, 20, twice: 90. With percentType = 1
    /// the percentage refers to the current charge: the smaller of 15 and 10 gives 60, then the
    /// smaller of 15 and 12 gives 72.
    /// </summary>
    [Theory]
    [InlineData("value = 5", 60)]
    // max = false selects the smaller of value and percent. Unlike other effects, charge effects treat a missing percent as 0.
    [InlineData("value = 5, max = false", 50)]
    [InlineData("value = 5, percent = 20", 90)]
    [InlineData("value = 15, percent = 20, percentType = 1, max = false", 72)]
    public void An_attacker_gains_charge_for_each_target(string row, int charge)
    {
        _caster.model.Charge = 50;
        new TestEffects(_caster, $"{{ type = 2, {row} }}").Hit(_target, _other);
        Assert.Equal(charge, _caster.model.Charge);
    }

    /// <summary>
    /// Starting from 37, minus 50 percent of the current power is -18.5, cut to -18. The larger
    /// change by size wins, leaving 19, while max = false picks -10 and leaves 27. A plain 20
    /// percent refers to a maximum of 100. These rows spell the key percent_type, but the charge
    /// effect reads percentType.
    /// </summary>
    [Theory]
    [InlineData("value = -10, percent = -50, percent_type = 1", 19)]
    [InlineData("value = -10, percent = -50, percent_type = 1, max = false", 27)]
    [InlineData("percent = 20", 57)]
    [InlineData("value = 20, max = false", 57)]
    public void Skills_can_add_and_remove_star_power(string row, int left)
    {
        _target.model.SetStarPower(37);
        new TestEffects(_caster, $"{{ type = 14, {row} }}").Hit(_target);
        Assert.Equal(left, _target.model.StarPower);
    }

    /// <summary>
    /// The expected text lists the movement, the speed from shock, the duration and the type of
    /// shake. A duration of 30 in the row reaches the camera as 2.
    /// </summary>
    [Theory]
    [InlineData("", false, "")]
    [InlineData("onlySelf = true", false, "<1, 2, 3> 5 2 EaseOut")]
    [InlineData("fade = false", true, "<1, 2, 3> 5 2 Constant")]
    // The client is catching up, so the hit was some time ago.
    [InlineData("", true, "", false)]
    public void The_camera_shakes_for_players_who_are_hit_and_optionally_for_the_attacker(string row, bool hitsPlayer, string shake, bool isRendered = true)
    {
        GameMain.s_gameLogic.EnableRender(isRendered);
        Camera camera = new();
        GameMain.s_cameraController = camera;
        new TestEffects(_caster, $"{{ type = 7, vx = 1, vy = 2, vz = 3, shock = 5, duration = 30, {row} }}").Hit(hitsPlayer ? _caster : _target);
        // The controller is static, so it is reset before the assertion. Otherwise a failed
        // comparison would leave this camera to later tests.
        GameMain.s_cameraController = null;
        Assert.Equal(shake, camera.Shakes);
    }

    private sealed class Camera : CameraController
    {
        public string Shakes { get; private set; } = "";

        /// <summary>
        /// Appends instead of assigning, so a second shake would make the text longer and fail the
        /// test.
        /// </summary>
        public override void CameraShakeBegin(
            Vector3 vMove, Vector3 vRotate, float speed, float duration, CameraShake.ShakeType shakeType, CameraShake.NoiseType noiseType) =>
            Shakes += $"{vMove} {speed} {duration} {shakeType}";
    }

    [Fact]
    public void Effects_that_drop_or_collect_stars_work_only_in_star_battles()
    {
        using LogLines log = new();
        _field.Watch(EventMessageType.RoleStarDrop);
        TestEffects effects = new TestEffects(_caster, "{ id = 1, type = 15, value = 30 }, { id = 2, type = 16 }").Hit(_target, _other);
        // Outside star battles, dropping logs one line per target, but collecting logs one line
        // per attack.
        Assert.Equal(["create", "create", "collect"], log.Select(line => line.Contains("CreateStar") ? "create" : "collect"));
        BeginStarMode();
        effects.Hit(_target, _other);
        // The targets are handled in reverse order, so role 3 drops its stars before role 2.
        Assert.Equal(["RoleStarDrop 3", "RoleStarDrop 2"], _field.Events);
        // The count is still that of the first attack, so the second one logged nothing.
        Assert.Equal(3, log.Count);
    }

    // Executes the effect several times, as an aura would.
    [Theory]
    [InlineData("", 1)]
    [InlineData("same_level = false", 0)]
    public void A_skill_collects_each_star_in_range_at_most_once(string row, int stars)
    {
        // Must precede the hits, because collecting does nothing but log a line in other modes.
        BeginStarMode();
        GameStar sky = _field.Battle.gameStar;
        DynamicMeta kind = _field.Config.dynamicMetas.All().First(meta => meta.type == DynamicItemType.Star);
        sky.starPool.AddKind(kind.id, null, []);
        sky.Init();
        foreach (int x in new[] { 7, 10 })
        {
            FixVec3 place = new(x, 0, 5);
            // CreateStar needs the grid cell as well as the exact place, so the cell is derived
            // from the place.
            TerrainParam.fixPositionToDynamicGrid(place, out int column, out int line);
            sky.CreateStar(kind.id, column, line, place, 0, AreaTerrainType.Empty)!.Init(null);
        }
        TestEffects effects = new(_caster, $"{{ type = 16, {row} }}", "projectile = { ranges = { { range = 200 } } }");
        for (int i = 0; i < 3; i++) effects.Hit(_target, _other);
        // Three hits on two roles still leave two targets, so repeated executions don't pile up.
        Assert.Equal(2, effects.Effect.Targets.Count);
        // Just one of the two stars counts in the first case, and its power is added once despite
        // three hits.
        Assert.Equal(stars * kind.star_power, _caster.model.StarPower);
    }

    private void BeginStarMode()
    {
        StarMode mode = new();
        mode.Init(_field.Config.modeMetas.starModeMetas.First()!, _field.Match);
        _field.Battle.match.mode = mode;
    }

    // Adds a crate that breaks at the first hit. It is 2 units away from the target, in the direction +z.
    private CollideConfig_Fix AddCrate()
    {
        // Sizes and places on the map are in hundredths of a unit, so the crate stands at (7, 7).
        CollideConfig crate = TestMap.Round(700, 700, 100);
        (crate.firmness, crate.ruinTimes) = (5, 1);
        // The map returns its own version of the crate. Tests must look at isWork there, not at
        // the object passed in.
        return _field.Map.Add(crate);
    }

    /// <summary>
    /// The value has to reach the crate's firmness of 5, so 4 is too weak. The target must also
    /// face the crate: 90 degrees is +z, while 0 degrees points past it.
    /// </summary>
    [Theory]
    [InlineData(4, 90, false)]
    [InlineData(5, 0, false)]
    [InlineData(5, 90, true)]
    public void A_melee_attack_breaks_crates_in_front_of_its_targets(int value, int facing, bool breaks)
    {
        CollideConfig_Fix crate = AddCrate();
        _target.model.ChangeFacing(facing);
        _field.Watch(EventMessageType.RoleDestroyCollider);
        new TestEffects(_caster, $"{{ type = 11, value = {value} }}", "projectile = { ranges = { { type = 0, range = 200, dir = 90 } } }").Hit(_target);
        Assert.Equal(!breaks, crate.isWork);
        // The event belongs to the caster, role 1, although the place of the target decides what
        // breaks.
        Assert.Equal(breaks ? ["RoleDestroyCollider 1"] : [], _field.Events);
    }

    [Fact]
    public void An_explosion_breaks_nearby_crates_even_if_it_hits_nobody()
    {
        CollideConfig_Fix crate = AddCrate();
        const string Row = "{ type = 11, value = 5 }", Action = "type = 1";
        // The first explosion has no bullet, like the effects of an aura. The second is too small to reach the crate.
        new TestEffects(_caster, Row, Action) { At = new(7, 0, 9) }.Hit();
        // From z = 9, a radius of 0.5 ends at z = 8.5, while the centre of the crate is at z = 7.
        new TestEffects(_caster, Row, Action) { At = new(7, 0, 9), Bullet = new ShiftBulletMeta { splashRadius = Fix.Ratio(1, 2) } }.Hit();
        // The table row of this bullet has no splash radius.
        new TestEffects(_caster, Row, Action) { At = new(7, 0, 7), Bullet = new ShiftBulletMeta { splashRadius = Fix.None } }.Hit();
        // One check covers all three explosions. The last was right at the centre of the crate, so
        // distance can't be what spared it.
        Assert.True(crate.isWork);
        // Place, row and action are those of the second explosion. The larger radius alone makes
        // the difference, as it reaches the centre of the crate.
        new TestEffects(_caster, Row, Action) { At = new(7, 0, 9), Bullet = new ShiftBulletMeta { splashRadius = 2 } }.Hit();
        Assert.False(crate.isWork);
    }

    /// <summary>
    /// Keeps the order of the role's components, which the stacking test uses to tell older states
    /// from newer ones.
    /// </summary>
    private int[] FramesLeft(EffectStateType type) => [.. _target.Components.OfType<BaseEffectState>().Where(state => state.Type == type).Select(state => state.LeftFrame)];

    [Fact]
    public void Repeated_states_from_the_same_caster_stack_up_to_a_limit()
    {
        // State 18 tags the target, state 2 stuns it.
        const string Row = "{ type = 5, states = { { type = 18, duration = 10, stack = 2 }, { type = 2, duration = 10 } } }";
        TestEffects mine = new(_caster, Row), others = new(_other, Row);
        mine.Hit(_target);
        _field.Run(2);
        mine.Hit(_target);
        _field.Run(2);
        // A new state with duration 10 starts with 11 frames left. The first tag has lost four of
        // them and the second two.
        Assert.Equal([7, 9], FramesLeft(EffectStateType.EffectTagState));
        mine.Hit(_target);
        others.Hit(_target);
        // The caster's oldest tag (the first number) was restarted, so it is almost as long as the other caster's new one (the last). The
        // stun wasn't extended.
        Assert.Equal([10, 9, 11], FramesLeft(EffectStateType.EffectTagState));
        // The stun has no stack entry. There is still one, from the first hit, with 11 - 4 = 7
        // frames left, and neither caster has added another.
        Assert.Equal([7], FramesLeft(EffectStateType.EffectStunState));
    }

    [Fact]
    public void A_role_does_not_get_states_that_it_is_immune_to()
    {
        _target.model.mapImmuneStateTags["bad"] = "bad";
        // One matching tag, 'bad', is enough to block the stun. The other state in the same effect
        // has no tags and still arrives.
        new TestEffects(_caster, "{ type = 5, states = { { type = 2, duration = 9, stateTags = { 'odd', 'bad' } }, { type = 3, duration = 9 } } }").Hit(_target);
        Assert.Equal((false, true), (_target.HasEffectState("StunState"), _target.HasEffectState("MoveLockState")));
        // Effect 6 removes states by type number. State 2 is listed too, although the target
        // doesn't have it.
        new TestEffects(_caster, "{ type = 6, stateType = { '2', '3' } }").Hit(_target);
        Assert.False(_target.HasEffectState("MoveLockState"));
    }

    /// <summary>
    /// A delay of 0 acts at once and 1 after one frame. From 2 on, the state is there after delay -
    /// 1 frames, for example after 39 frames for 40.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    // By then, the killed role has respawned.
    [InlineData(40, 39)]
    public void A_state_can_start_after_a_delay_but_not_on_a_role_that_has_been_killed(int delay, int frames)
    {
        // Rules out the random dodge, which would make the result depend on chance.
        _other.model.AttrHurtAvoid = _target.model.AttrHurtAvoid = -1;
        new TestEffects(_caster, $"{{ type = 5, states = {{ {{ type = 2, duration = 9, delay = {delay} }} }} }}").Hit(_target, _other);
        // Role 3 dies while its state is still waiting. Without a delay the state has already
        // begun, so there is nothing to cancel.
        if (delay > 0) Field.Hit(_other, _caster, 1000);
        for (int i = 0; i < frames; i++)
        {
            // Checking before every frame makes the number of frames exact: a state that starts
            // too early fails here.
            Assert.False(_target.HasEffectState("StunState"));
            _field.Run(1);
        }
        Assert.Equal((true, delay == 0), (_target.HasEffectState("StunState"), _other.HasEffectState("StunState")));
    }

    [Fact]
    public void An_effect_does_not_reach_a_role_that_a_script_kills_during_the_attack()
    {
        RoleModel.EnableStateMsg((int)EventMessageType.RoleEnterFight);
        // The handler runs in the middle of Hit, when the target has already been chosen. The
        // effect therefore has to check again whether the role is alive.
        _field.Watch((_, _) => _target.AddHP(-1000, null), EventMessageType.RoleEnterFight);
        new TestEffects(_caster, "{ type = 5, states = { { type = 2, duration = 90 } } }").Hit(_target, _other);
        // The other role is still stunned, so one death doesn't stop the attack for the remaining
        // targets.
        Assert.Equal((false, true), (_target.HasEffectState("StunState"), _other.HasEffectState("StunState")));
    }

    [Fact]
    public void An_interruption_ends_only_the_skills_that_allow_it()
    {
        // The event that leads to the end of each skill. The middle skill reacts to movement and
        // not to an interruption.
        string[] ends = ["Skill_AJP_ActionInterrupted", "Skill_AJP_Move", "Skill_AJP_ActionInterrupted"];
        for (int slot = 0; slot < ends.Length; slot++)
        {
            // This TestEffects has no effects and never hits. It serves to parse the text into an
            // action.
            ActionMeta action = new TestEffects(_target, "", $"next = {{ {{ nextEvent = '{ends[slot]}', nextActionId = 0 }} }}").Action;
            ActionSequence sequence = new($"skill {slot}");
            sequence.Init(_target, SkillType.Skill, slot);
            SkillAction step = new(_target, action, new SkillMeta());
            // The action takes its context and id from the sequence, so the sequence is
            // initialized first. The action must also be added before Start.
            step.Init(sequence.Context, slot, sequence.id);
            sequence.AddAction(step);
            sequence.SetContext([]);
            sequence.Start();
            _target.skills[slot] = new(_target, (SkillOpType)slot) { actionSeq = sequence };
        }
        TestEffects interrupt = new(_caster, "{ type = 8 }");
        // The flag protects the role as a whole, so even the skills that allow interruption keep
        // running until it is cleared.
        _target.model.EnableNoInterrupt = true;
        interrupt.Hit(_target);
        Assert.Equal([true, true, true], Running());
        _target.model.EnableNoInterrupt = false;
        interrupt.Hit(_target);
        Assert.Equal([false, true, false], Running());

        // Reads the skills anew at each call, which lets the same function check the state before
        // and after the second hit.
        bool[] Running() => [.. _target.skills[..3].Select(skill => skill!.actionSeq!.IsRunning())];
    }
}
