/*
 * Tests the way of player actions through the simulation, on a Table that plays both server and
 * listener. Hear subscribes to an event type, Receive queues actions of a role, and Frame runs
 * logic frames; Heard then lists the raised events. The last two tests look at the other
 * direction: actions queued by the local client end up in Sent. An event shows up in Heard only if
 * Hear was called for its type beforehand.
 */
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class ActionTests
{
    private readonly Table _table = new();

    [Fact]
    public void Actions_of_several_players_are_executed_in_role_order_not_in_arrival_order()
    {
        _table.Hear(EventMessageType.RoleMoveDirChanged);
        _table.Receive(2, Table.Action(ActionType.Move, 90));
        // Role 1 arrives after role 2 but is executed first, with its own actions in their given
        // order. Clients must agree on one order, or their simulations would diverge. The level-up
        // isn't in Heard because the test doesn't listen for it.
        _table.Receive(1, Table.Action(ActionType.Move, 45), Table.Action(ActionType.LevelUp), Table.Action(ActionType.Move, -1));
        _table.Frame();
        Assert.Equal(["RoleMoveDirChanged RoleID=1 RoleAngle=45", "RoleMoveDirChanged RoleID=1 RoleAngle=-1", "RoleMoveDirChanged RoleID=2 RoleAngle=90"], _table.Heard);
        Assert.Equal(90, _table[2].model.Angle);
        // A second frame without new input must not execute the old actions again.
        _table.Frame();
        Assert.Equal(3, _table.Heard.Count);
    }

    [Fact]
    public void A_role_ignores_move_actions_while_its_joystick_input_is_disabled()
    {
        _table.Hear(EventMessageType.RoleMoveDirChanged);
        _table[2].model.EnableReceiveLeftJoystickOperation = false;
        _table.Receive(2, Table.Action(ActionType.Move, 90));
        _table.Frame();
        Assert.Empty(_table.Heard);
    }

    [Fact]
    public void A_failed_action_does_not_affect_the_actions_of_other_players()
    {
        _table.Hear(EventMessageType.RoleMoveDirChanged);
        RoleModel model = _table[1].model;
        // Without a model, the move of role 1 fails while it is executed. The frame must still go
        // on to role 2.
        _table[1].model = null!;
        _table.Receive(1, Table.Action(ActionType.Move, 45));
        _table.Receive(2, Table.Action(ActionType.Move, 90));
        _table.Frame();
        Assert.Equal(["RoleMoveDirChanged RoleID=2 RoleAngle=90"], _table.Heard);

        ReplayManager replay = GameLogic.s_lockstep.replayManager;
        // Replays the recorded step while the model is still missing. Role 1 fails again and role
        // 2 moves again, which makes two events.
        replay.listFrames.Add(new ReplayFrame { data = _table.Simulation.GetStepData() });
        replay.Simulate(0);
        Assert.Equal(2, _table.Heard.Count);

        // The failed action isn't repeated once the role has its model back.
        _table[1].model = model;
        _table.Frame();
        Assert.Equal(2, _table.Heard.Count);
    }

    [Fact]
    public void Climbing_and_diving_actions_identify_the_place_on_the_map_by_its_ID()
    {
        ClimbConfig_Fix climb = new(new ClimbConfig { id = 4 });
        DiveConfig_Fix dive = new(new DiveConfig { id = 5 });
        GameMain.s_gameConfig.mapClimbs.Add(4, climb);
        GameMain.s_gameConfig.mapDives.Add(5, dive);
        _table.Hear(EventMessageType.RoleUseClimb);
        _table.Hear(EventMessageType.RoleUseSwim);
        // The number in the action is only the key of the map entry, and the events carry the
        // config object found under it. Diving twice raises two events but leaves a single "swim"
        // tag.
        _table.Receive(2, Table.Action(ActionType.Climb, 4), Table.Action(ActionType.Dive, 5), Table.Action(ActionType.Dive, 5));
        _table.Frame();
        Assert.Equal(["RoleUseClimb RoleID=2 Climb=" + climb, "RoleUseSwim RoleID=2 Dive=" + dive, "RoleUseSwim RoleID=2 Dive=" + dive], _table.Heard);
        Assert.Single(_table[2].Tags, "swim");
    }

    /// <summary>
    /// Among the cases are undefined action types, a move without its angle, a skill with three
    /// numbers instead of four, a climbing place that isn't on the map, and a role 9 that doesn't
    /// exist.
    /// </summary>
    [Theory]
    [InlineData(2, ActionType.Empty)]
    [InlineData(2, ActionType.Skill5Use, 0, 0, 0, 0)]
    [InlineData(2, (ActionType)99)]
    [InlineData(2, (ActionType)(-7))]
    [InlineData(2, ActionType.Move)]
    [InlineData(2, ActionType.Skill1Use, 0, 90, 100)]
    [InlineData(2, ActionType.Climb, 3)]
    [InlineData(2, ActionType.Dive)]
    [InlineData(9, ActionType.Move, 90)]
    public void Invalid_actions_are_dropped_and_logged_only_once(int role, ActionType type, params int[] numbers)
    {
        using var log = new LogLines();
        // Listens to every event type, so that an invalid action can't have an effect that goes
        // unnoticed.
        for (EventMessageType i = 0; i < EventMessageType.Count; i++) _table.Hear(i);
        // The action arrives twice: a broken client may repeat it in every logic frame, which mustn't fill the log.
        _table.Receive(role, Table.Action(type, numbers), Table.Action(type, numbers));
        _table.Frame();
        Assert.Empty(_table.Heard);
        Assert.Contains($"Role id: {role}, Action: {type} is dropped", Assert.Single(log));
    }

    /// <summary>
    /// A direction of -1 is kept, while others are wrapped into 0 to 359: int.MinValue leaves a
    /// remainder of -128, and adding 360 gives 232. The length is clamped to the range from -100 to
    /// 32767.
    /// </summary>
    [Theory]
    [InlineData(-1, -1, "SkillDir=-1 SkillDirLen=-1")]
    [InlineData(360, 32768, "SkillDir=0 SkillDirLen=32767")]
    [InlineData(int.MinValue, int.MinValue, "SkillDir=232 SkillDirLen=-100")]
    public void The_aim_of_a_skill_is_limited_to_valid_directions_and_distances(int direction, int length, string expected)
    {
        // Gives the role a third skill, with ID 103. Otherwise the action would be dropped, as the
        // next test shows.
        PretendedOp.For(_table[2], 3);
        _table.Hear(EventMessageType.Skill_3_Use);
        _table.Receive(2, Table.Action(ActionType.Skill3Use, 1, direction, length, 7));
        _table.Frame();
        Assert.Equal([$"Skill_3_Use RoleID=2 SkillID=103 SkillOpJSType=1 {expected} SkillHoldTime=7"], _table.Heard);
    }

    [Fact]
    public void A_role_cannot_use_a_skill_that_it_does_not_have()
    {
        using var log = new LogLines();
        _table.Hear(EventMessageType.Skill_4_Use);
        _table.Receive(2, Table.Action(ActionType.Skill4Use, 0, 0, 0, 0), Table.Action(ActionType.Skill4Use, 0, 0, 0, 0));
        _table.Frame();
        Assert.Empty(_table.Heard);
        // The index in the message counts from 0, so Skill4Use is reported as 3. The repeated
        // action adds no second line.
        Assert.EndsWith("Role id: 2, Role name: Role 2, Skill index: 3 skill is not exist, [0-4] !", Assert.Single(log));
    }

    [Fact]
    public void In_each_frame_a_client_sends_its_newest_move_and_one_other_action()
    {
        // The second move replaces the first, so only one is sent. The other actions wait in a
        // queue that gives up one per frame, which puts the level-up into the next message.
        _table.Simulation.ReceiveJoystickMove(1, 0);
        _table.Simulation.ReceiveJoystickMove(0, -1);
        _table.Simulation.AddActionSkill(ActionFactory.CreateReviveAction(1));
        _table.Simulation.AddActionSkill(ActionFactory.CreateLevelUpAction(1));
        _table.Frame(3);
        Assert.Equal(["Move 316, Revive", "LevelUp"], _table.Sent);

        _table.Simulation.ReceiveJoystickMove(0, 0);
        _table.Simulation.AddActionSkill(ActionFactory.CreateReviveAction(1));
        // Clearing drops both the waiting move and the revive, so the next message is empty.
        _table.Simulation.ClearSendAndReceiveActions();
        _table.Simulation.Simulate(12, true);
        Assert.Equal("", _table.Sent[^1]);
        Assert.Equal(3, _table.Sent.Count);
    }

    [Fact]
    public void Aiming_while_a_button_is_held_never_delays_the_use_of_a_skill()
    {
        // Queues 60 aiming actions, which would hold up the skill for 60 frames at one per frame.
        // A newer aim replaces the waiting one of the same skill, so only those with hold time 29
        // are sent, one for each skill.
        for (int hold = 0; hold < 30; hold++)
        {
            _table.Simulation.AddActionSkill(ActionFactory.CreateSkillProcessAction(ActionType.Skill1Process, 1, 0, 10, 20, hold));
            _table.Simulation.AddActionSkill(ActionFactory.CreateSkillProcessAction(ActionType.Skill2Process, 1, 0, 30, 40, hold));
        }
        _table.Simulation.AddActionSkill(ActionFactory.CreateSkillUseAction(ActionType.Skill1Use, 1, 0, 10, 20, 30));
        // The player presses the button again. The new aim (the last Skill1Process) must be sent after Skill1Start.
        _table.Simulation.AddActionSkill(ActionFactory.CreateSkillStartAction(ActionType.Skill1Start, 1, 0, 0, 0, 0));
        _table.Simulation.AddActionSkill(ActionFactory.CreateSkillProcessAction(ActionType.Skill1Process, 1, 0, 0, 0, 0));
        _table.Frame(6);
        Assert.Equal(["Skill1Process 0 10 20 29", "Skill2Process 0 30 40 29", "Skill1Use 0 10 20 30", "Skill1Start 0 0 0 0", "Skill1Process 0 0 0 0"], _table.Sent);
    }
}
