/*
 * Checks that the states of a role, such as swimming or being scaled, start and end cleanly, also
 * when death cuts them short. The table s_pairs holds the start and end action of each state with
 * its start event. It feeds the theory through Pairs, and other tests run its start actions in
 * sequence. The array s_course is filled from s_pairs during static initialization, which runs in
 * textual order, so s_pairs must stay declared above it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;
using static Game.EventMessageType;

namespace Zorva.Tests;

public class RoleStateTests
{
    private static readonly CollideConfig_Fix s_area = new(TestMap.Box(600, 500, 100, 100));
    private static readonly CollideConfig_Fix s_other = new(TestMap.Box(900, 500, 100, 100));
    private static readonly DiveConfig_Fix s_dive = new(new());
    private static readonly GrassConfig_Fix s_grass = new(new());
    private static readonly ClimbConfig_Fix s_climb = new(new());
    /// <summary>
    /// Belongs to team 1, the default team of Field.Add.
    /// </summary>
    private static readonly VictoryConfig_Fix s_home = new(new() { teamID = 1 });

    // States that a role can enter at any time. If the data of StartEvent contains a map area, AreaKey is its key.
    private static readonly Dictionary<StateType, (Action<RoleModel> Start, Action<RoleModel> End, EventMessageType StartEvent, string? AreaKey)> s_pairs = new()
    {
        [StateType.Scale] = (static m => m.StartScale(2, 3, 3, 3), static m => m.EndScale(), RoleStartScale, null),
        [StateType.Catch] = (static m => m.StartCatch(), static m => m.EndCatch(), RoleStartCatch, null),
        [StateType.Fight] = (static m => m.EnterFight(), static m => m.ExitFight(), RoleEnterFight, null),
        [StateType.LockTarget] = (static m => m.StartLockTarget(m), static m => m.EndLockTarget(), RoleStartLockTarget, null),
        [StateType.Drowning] = (static m => m.StartDrowning(s_area), static m => m.EndDrowning(s_area), RoleStartDrowning, EventKey.Water),
        [StateType.HighLand] = (static m => m.EnterHighLand(s_area), static m => m.ExitHighLand(), RoleEnterHighLand, null),
        [StateType.Water] = (static m => m.EnterWater(s_area), static m => m.ExitWater(s_area), RoleEnterWater, EventKey.Water),
        [StateType.Dive] = (static m => m.EnterDive(s_dive), static m => m.ExitDive(s_dive), RoleEnterDive, EventKey.Dive),
        [StateType.Grass] = (static m => m.EnterGrass(s_grass), static m => m.ExitGrass(s_grass), RoleEnterGrass, EventKey.Grass),
        [StateType.Climb] = (static m => m.EnterClimb(s_climb), static m => m.ExitClimb(s_climb), RoleEnterClimb, EventKey.Climb),
        [StateType.Victory] = (static m => m.EnterVictory(s_home), static m => m.ExitVictory(s_home), RoleEnterVictory, EventKey.Victory),
    };

    /// <summary>
    /// Makes each state in the table a test case of its own, so a new entry is tested without
    /// further changes.
    /// </summary>
    public static TheoryData<StateType> Pairs => [.. s_pairs.Keys];

    [Theory]
    [MemberData(nameof(Pairs))]
    public void Starting_or_ending_a_role_state_such_as_swimming_raises_exactly_one_event(StateType type)
    {
        using var field = new Field();
        field.Match.drown_frame = -1;
        Role role = field.Add(1);
        var (start, end, started, key) = s_pairs[type];
        RoleModel.EnableStateMsg((int)started);
        // Relies on the order of the enum, where the end event of a state directly follows its
        // start event.
        RoleModel.EnableStateMsg((int)started + 1);
        object? area = null;
        // The end event overwrites what the start event delivered, so the check below sees the
        // area of the end event.
        field.Watch((_, cxt) => area = key == null ? null : cxt.GetValue(key), started, started + 1);
        int[] gates = Gates(role.model);

        // Both calls are doubled on purpose. The repeated one must change nothing: no second event
        // and no second change of the counters.
        start(role.model);
        start(role.model);
        Assert.True(role.model.HasState(type));
        end(role.model);
        end(role.model);
        Assert.False(role.model.HasState(type));
        Assert.Equal([$"{started} 1", $"{started + 1} 1"], field.Events);
        Assert.Equal(key == null, area == null);
        // Starting and ending must cancel out. A counter left lower would block an action of the
        // role for good.
        Assert.Equal(gates, Gates(role.model));
    }

    private static int[] Gates(RoleModel m) =>
    [
        m.EnableMoveCount, m.EnableRotationCount, m.EnableReceiveLeftJoystickOperationCount, m.EnableSkillCount, m.EnableFoodCount,
        m.EnableStarCount, m.EnableToolCount, m.EnableDeadCount, m.EnableUnEffectCount,
    ];

    [Fact]
    public void Skills_work_again_after_a_role_has_swum_through_two_adjacent_lakes()
    {
        using var field = new Field();
        Role role = field.Add(1);
        role.model.EnterWater(s_area);
        // The role enters the second lake before it has left the first. The count must be -1 and
        // not -2, as there is one swimming state whose lake is replaced.
        role.model.EnterWater(s_other);
        Assert.Equal((-1, s_other), (role.model.EnableSkillCount, role.model.GetWaterState()!.body));
        // Leaving the current lake is enough to release the block, although the first lake was
        // never left explicitly.
        role.model.ExitWater(s_other);
        Assert.Equal(0, role.model.EnableSkillCount);
    }

    /// <summary>
    /// The larger value shows that drowning kills whatever HP a role has.
    /// </summary>
    [Theory, InlineData(1000), InlineData(60000)]
    public void A_role_that_cannot_swim_slows_down_and_drowns(int hp)
    {
        using var field = new Field();
        RoleMeta meta = Field.Meta();
        meta.hp_max = hp;
        Role role = field.Add(1, meta: meta);
        role.model.StartDrowning(s_area);
        // Drowning cuts the speed to a fifth, here from 0.1 to 0.02 per frame.
        Assert.Equal(role.model.meta.speed * Fix.Ratio(2, 10), role.model.Speed);
        // drown_frame is 12: no HP is lost during the first 11 frames, and all of it goes in the
        // next.
        field.Run(11);
        Assert.Equal(hp, role.model.Hp);
        field.Run(1);
        Assert.Equal((0, HurtType.Drowning, role.model.meta.speed), (role.model.Hp, role.model.DeadReason, role.model.Speed));
    }

    [Fact]
    public void The_death_of_a_role_ends_all_direct_and_indirect_target_locks_on_it()
    {
        using var field = new Field();
        Role[] roles = [field.Add(1), field.Add(2), field.Add(3)];
        // The locks form a circle: role 2 on role 1, role 3 on role 2, role 1 on role 3. Ending
        // one lock ends those that depend on it, and this must stop after one round.
        roles[1].model.StartLockTarget(roles[0].model);
        roles[2].model.StartLockTarget(roles[1].model);
        roles[0].model.StartLockTarget(roles[2].model);
        roles[0].AddHP(-1000, null);
        Assert.All(roles, role => Assert.False(role.model.HasState(StateType.LockTarget)));
    }

    [Fact]
    public void Death_ends_all_states_except_a_few_such_as_being_in_grass()
    {
        using var field = new Field();
        Role role = field.Add(1);
        // Puts the role into all the states of the table at once, some of which may end others.
        // StartStar adds one that the table lacks.
        foreach (var (start, _, _, _) in s_pairs.Values) start(role.model);
        role.model.StartStar();
        role.AddHP(-1000, null);
        // GetValues returns the states in the order of their numbers, so the expected list must
        // keep that order. Count is only the end marker of the enum.
        Assert.Equal([StateType.Dead, StateType.Recovery, StateType.Star, StateType.Grass, StateType.Victory],
            Enum.GetValues<StateType>().Where(type => type != StateType.Count && role.model.HasState(type)));
    }

    /// <summary>The actions of a role during which <see cref="A_role_that_a_script_kills_during_any_event_respawns_normally"/> kills it.</summary>
    private static readonly Action<RoleModel>[] s_course =
    [
        static m => m.EnterWater(s_area),
        static m => m.ExitWater(s_area),
        static m => m.StartCurve(MoveParamManager.GetCurveMoveParam(CurveLineType.Flop, m.coord, new(6, 0, 5), 4, () => m.EnterWater(s_area))),
        static m => m.StartShift(new() { speed = Fix.Ratio(1, 10), initSpeed = Fix.Ratio(1, 10), Duration = 3, stopCondType = StopConditionType.Col_Collider }),
        static m => m.StartFly(new() { duration = 8, takeoff = 2, landing = 2, top = 1 }),
        .. s_pairs.Values.Select(static pair => pair.Start),
    ];

    [Fact]
    public void A_role_that_a_script_kills_during_any_event_respawns_normally()
    {
        List<string> left = [];
        // Tries each event type in turn as the moment of the kill, with a new battle for each, so
        // that no state carries over.
        for (EventMessageType type = RoleAttackHP; type <= RoleExitVictory; type++)
        {
            using Field field = new();
            Role role = field.Add(1), enemy = field.Add(2, team: 2);
            // Turns on the events that are off by default. A new Field resets these switches, so
            // this has to be repeated in each round.
            for (EventMessageType any = RoleStartDead; any <= RoleExitVictory; any++) RoleModel.EnableStateMsg((int)any);
            int deaths = 0;
            // The damage is lethal until the first death has been counted. After that the listener
            // still calls AddHP, but with 0, so the role can respawn.
            field.Watch((_, _) => role.AddHP(deaths == 0 ? -9999 : 0, null), type);
            field.Watch((_, _) => deaths++, RoleStartDead);
            field.Run(1);
            // A weak hit, so that the events of an attack and a fight also occur.
            Field.Hit(role, enemy, 10);
            foreach (Action<RoleModel> step in s_course)
            {
                // Once the role is dead, the remaining steps are skipped and Run(0) does nothing,
                // so the wait below starts near the death.
                if (deaths == 0) step(role.model);
                field.Run(deaths == 0 ? 6 : 0);
            }
            // This event never led to a death in this course, so there is no respawn to check.
            if (deaths == 0) continue;
            // Long enough for the 30 frames until the respawn and the 10 of protection.
            field.Run(60);
            StateType[] states = [.. Enum.GetValues<StateType>().Where(state => state != StateType.Count && role.model.HasState(state) && state != StateType.Recovery)];
            // Collects the failures and asserts once at the end, so one run names all the event
            // types that leave something behind.
            if (states.Length > 0 || role.model.HasHurts() || deaths > 1) left.Add($"{type}: {string.Join(' ', states)}, {role.model.listHurtInfos.Count} hits, {deaths} deaths");
        }
        Assert.Empty(left);
    }

    [Fact]
    public void A_role_can_grow_for_a_while_and_then_shrinks_back()
    {
        using var field = new Field();
        Role role = field.Add(1);
        // Scales to twice the size: 2 frames to grow, 2 to stay and 2 to shrink.
        role.model.StartScale(2, 2, 2, 2);
        List<string> sizes = [];
        for (int frame = 0; frame < 7; frame++)
        {
            field.Run(1);
            // The asterisk marks frames in which the size is changing. It is still set at the
            // frame that reaches the target, as in "2*".
            sizes.Add($"{role.model.Scale}{(role.model.IsScaleChanging() ? "*" : "")}");
        }
        Assert.Equal(["1.5*", "2*", "2", "2", "1.5*", "1*", "1"], sizes);
        Assert.False(role.model.HasState(StateType.Scale));
        // The maximum radius keeps the largest value reached, 2 * 0.5 = 1, after the role has
        // shrunk back.
        Assert.Equal((Fix.One, 6), (role.model.MaxRadius, role.model.MaxLv));
    }

    [Fact]
    public void Death_restores_the_normal_size_of_a_role()
    {
        using var field = new Field();
        Role role = field.Add(1, isShown: true);
        // The full size would last 20 frames, so the death falls well inside that time.
        role.model.StartScale(2, 2, 20, 2);
        field.Run(3);
        Assert.Equal(2, role.view!.ScaleCurrent);
        role.AddHP(-role.model.Hp, null);
        // The view takes over the size from the model during a frame, so one must run before the
        // two are compared.
        field.Run(1);
        Assert.Equal((Fix.One, 1f), (role.model.Scale, role.view.ScaleCurrent));
    }

    [Fact]
    public void Each_battle_starts_with_the_default_set_of_enabled_events()
    {
        // This battle must be disposed before the next starts, because the switches are static and
        // shared by all battles.
        using (new Field())
        {
            // Goes from -1 to Count inclusive, so IDs just outside the range must be accepted too.
            for (int id = -1; id <= (int)Count; id++) RoleModel.EnableStateMsg(id);
            // Also turns off two events that are on by default, so the reset is tested in both
            // directions.
            RoleModel.s_Enable_EnterWater = RoleModel.s_Enable_StartDead = false;
            Assert.True(RoleModel.s_Enable_StartScale && RoleModel.s_Enable_Poisoning && RoleModel.s_Enable_ExitClimb && RoleModel.s_Enable_EndCurve);
        }
        using var next = new Field();
        Assert.False(RoleModel.s_Enable_StartScale || RoleModel.s_Enable_Poisoning || RoleModel.s_Enable_ExitClimb || RoleModel.s_Enable_EndCurve);
        Assert.True(RoleModel.s_Enable_EnterWater && RoleModel.s_Enable_StartDead && RoleModel.s_Enable_EnterHighLand && RoleModel.s_Enable_ExitVictory);
    }
}
