/*
 * Follows a skill button from its press to the actions that the client sends, the events that
 * these trigger and the aim that other players see. Button sends the events of the button itself,
 * _table runs the logic frames and records what is sent and heard, and a PretendedOp stands in for
 * the button's display. Actions wait in a queue that is emptied by one per logic frame, so tests
 * must run enough frames before they compare what was sent.
 */
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public sealed class SkillButtonTests
{
    private readonly Table _table = new();

    /// <summary>
    /// Button events carry no data. The skill is part of the event type, and the role is the local
    /// player's.
    /// </summary>
    private static void Button(EventMessageType type) => GameMain.s_eventManager.Send(type, null);

    /// <summary>Presses the button of skill 2, aims twice in each of three frames and releases it.</summary>
    private void Press()
    {
        Button(EventMessageType.Skill_2_OpStart);
        for (int i = 0; i < 3; i++)
        {
            Button(EventMessageType.Skill_2_OpInProgress);
            Button(EventMessageType.Skill_2_OpInProgress);
            _table.Frame();
        }
        Button(EventMessageType.Skill_2_OpEnd);
        // Releasing can leave two actions waiting, Cancel and Use, which take a frame each. The
        // remaining frames would reveal any surplus action.
        _table.Frame(5);
    }

    [Fact]
    public void Pressing_holding_and_releasing_a_button_triggers_the_events_of_its_skill()
    {
        // The direction of 315 is sent as 0, while the length of 250 is sent unchanged.
        PretendedOp op = PretendedOp.For(_table[1], 2);
        (op.Direction, op.Length) = (315, 250);
        for (EventMessageType i = EventMessageType.Skill_2_Start; i <= EventMessageType.Skill_2_Cancel; i++) _table.Hear(i);
        // The counter is static, so it is reset to make the count below independent of other
        // tests.
        GameDataCollect.skill_joystick[1] = 0;
        Press();

        // The display follows all six aims. The number is the hold time in logic frames, which
        // stays the same for two aims within one frame.
        Assert.Equal(["begin True", "hold 0", "hold 0", "hold 1", "hold 1", "hold 2", "hold 2", "end True"], op.Shown);
        Assert.Equal(1, GameDataCollect.skill_joystick[1]);
        // Only one action is sent per logic frame, so newer aims have replaced those that were still waiting.
        Assert.Equal(["Skill2Start 1 0 250 0", "Skill2Process 1 0 250 1", "Skill2Process 1 0 250 2", "Skill2Cancel 1 0 250 3", "Skill2Use 1 0 250 3"], _table.Sent);
        Assert.Equal("Skill_2_Start RoleID=1 SkillID=102 SkillOpJSType=1 SkillDir=0 SkillDirLen=250 SkillHoldTime=0", _table.Heard[0]);
        Assert.Equal("Skill_2_Use RoleID=1 SkillID=102 SkillOpJSType=1 SkillDir=0 SkillDirLen=250 SkillHoldTime=3", _table.Heard[^1]);
        // One event for each of the five actions sent: Start, two of Process, Cancel and Use.
        Assert.Equal(5, _table.Heard.Count);
    }

    [Theory]
    [InlineData(SkillOpVisibleType.Self, true, true, "Skill2Use 1 44 -1 3")]
    [InlineData(SkillOpVisibleType.Friend, true, false, "Skill2Cancel 1 44 -1 3")]
    [InlineData(SkillOpVisibleType.Self, true, false, "")]
    [InlineData(SkillOpVisibleType.Friend, false, true, "Skill2Cancel 1 44 -1 3")]
    public void Aiming_is_sent_to_other_players_only_if_they_can_see_it(SkillOpVisibleType visible, bool enabled, bool canUse, string sent)
    {
        // Rows with Self never send Start, Process or Cancel. With Friend, a button that is
        // disabled or can't be used sends just Cancel, which ends an aim that others may be
        // seeing. Use requires both flags.
        PretendedOp op = PretendedOp.For(_table[1], 2, visible);
        (op.uiJoystick.skill_Enable, op.uiJoystick.skill_CanUse) = (enabled, canUse);
        Press();
        Assert.Equal(sent, string.Join(", ", _table.Sent));
    }

    [Fact]
    public void Pressing_a_skill_button_leaves_no_data_that_could_make_clients_desync()
    {
        PretendedOp.For(_table[1], 2);
        // The role's shared data is part of what the simulation works with. A button is pressed on
        // one client only, so anything left in this data would exist there and nowhere else.
        ObjectDictionary context = _table[1].GetMsgContext(RoleMsgContextType.RoleCommon, true);
        Button(EventMessageType.Skill_2_OpStart);
        Button(EventMessageType.Skill_2_OpEnd);
        Assert.Empty(context);
    }

    [Fact]
    public void Received_aims_are_shown_for_other_players_but_not_for_the_local_player()
    {
        PretendedOp own = PretendedOp.For(_table[1], 3), others = PretendedOp.For(_table[2], 3);
        foreach (int role in new[] { 1, 2 })
        {
            // All four actions arrive for the same frame and are shown in order. Use isn't part of
            // the aim display, so three entries are expected.
            _table.Receive(role, Table.Action(ActionType.Skill3Start, 1, 90, 100, 0), Table.Action(ActionType.Skill3Process, 1, 91, 101, 1),
                Table.Action(ActionType.Skill3Cancel, 1, 92, 102, 2), Table.Action(ActionType.Skill3Use, 1, 92, 102, 2));
        }
        _table.Frame();
        Assert.Equal(["start 90 100 0", "process 91 101 1", "cancel 92 102 2"], others.Shown);
        // Role 1 is the local player, whose aim is already shown when the button is pressed.
        // Showing the received actions too would repeat it with a delay.
        Assert.Empty(own.Shown);
    }

    [Fact]
    public void Scripts_can_request_actions_only_for_the_local_player()
    {
        ObjectDictionary request = new();
        request.SetInt(EventKey.RoleID, 2);
        request.SetInt(EventKey.ActionType, (int)ActionType.Climb);
        // This request has no Climb entry yet and must be ignored. The same request with the entry
        // is accepted below, and it is sent as this client's action even though it names role 2.
        GameMain.s_eventManager.Send(EventMessageType.ActionCreate, request);
        request[EventKey.Climb] = new ClimbConfig_Fix(new ClimbConfig { id = 4 });
        GameMain.s_eventManager.Send(EventMessageType.ActionCreate, request);

        // Scripts can't request any of these.
        foreach (int type in new[] { (int)ActionType.Move, (int)ActionType.Empty, (int)ActionType.Skill5Use, 26, -1 })
        {
            request.SetInt(EventKey.ActionType, type);
            GameMain.s_eventManager.Send(EventMessageType.ActionCreate, request);
        }
        GameMain.s_eventManager.Send(EventMessageType.ActionCreate, null);
        // One action is sent per frame, so a wrongly accepted request would show up after "Climb
        // 4" in the further frames.
        _table.Frame(3);
        Assert.Equal(["Climb 4"], _table.Sent);
    }
}
