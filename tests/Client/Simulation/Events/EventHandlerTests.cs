/*
 * Checks the game's built-in event listeners: what they log, which further events they send and
 * what they do to the event data. Most tests send an event through GameMain.s_eventManager and
 * compare the lines in _log or the events that _table has heard. The table provides a battle with
 * roles, and SwitchOn selects role 2 for logging. Log settings are static, so they are initialized
 * before and after each test.
 */
using System;
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public sealed class EventHandlerTests : IDisposable
{
    private readonly Table _table = new();
    private readonly LogLines _log = [];

    public EventHandlerTests() => GameLog.Init();

    public void Dispose()
    {
        _log.Dispose();
        // Undoes what SwitchOn and the tests have changed in the static log settings.
        GameLog.Init();
    }

    /// <summary>
    /// Builds event data with a role ID and any further values, whose keys must differ, or the
    /// later value replaces the earlier one.
    /// </summary>
    private static ObjectDictionary DataOf(int role, params (string Key, object Value)[] values)
    {
        ObjectDictionary context = new();
        context.SetInt(EventKey.RoleID, role);
        foreach ((string key, object value) in values) context[key] = value;
        return context;
    }

    /// <summary>
    /// Logging needs the global switch, the switch of the event's type and a filter that names the
    /// role. The filter lets through events of role 2.
    /// </summary>
    private static void SwitchOn(GameLogType type)
    {
        GameLog.s_logEnable = true;
        GameLog.s_aLogs[(int)type] = true;
        GameLog.AddFilter(type, 2);
    }

    [Theory]
    [InlineData(EventMessageType.RoleStartDead, GameLogType.Event_RoleStartDead, "RoleStartDead", "")]
    [InlineData(EventMessageType.RoleKillComplete, GameLogType.Event_RoleKillComplete, "RoleKillComplete", "")]
    [InlineData(EventMessageType.RoleExitWater, GameLogType.Event_RoleExitWater, "RoleExitWater", ", Water id: 12, Water name: Lake")]
    [InlineData(EventMessageType.Skill_4_Use, GameLogType.Event_Skill4Use, "Skill_4_Use", ", OpJSType: Free, Dir: 30, DirLen: -1, HoldTime: 0")]
    [InlineData(EventMessageType.RoleStarDrop, GameLogType.Event_RoleStarDrop, "RoleStarDrop", ", Star power drop: 20, Star count drop: 0")]
    [InlineData(EventMessageType.RoleStarCommit, GameLogType.Event_RoleStarCommit, "RoleStarCommit", "")]
    public void An_event_is_logged_only_for_the_roles_that_are_selected_in_the_log_settings(EventMessageType type, GameLogType log, string name, string details)
    {
        // All events get the same data, and each handler picks what it prints. Missing keys show
        // the defaults: no SkillDirLen gives "DirLen: -1", and no star count gives "Star count
        // drop: 0".
        CollideConfig_Fix lake = new(new CollideConfig { id = 12, name = "Lake" });
        (string, object)[] values = [(EventKey.Water, lake), (EventKey.SkillOpJSType, 2), (EventKey.SkillDir, 30), (EventKey.RoleStarPowerDrop, 20)];
        GameLogic.s_logicFrame = 120;
        // Role 2 is selected only afterwards, so this event must not be logged. The next two are
        // sent with logging on, but one belongs to role 1 and the other names no role.
        GameMain.s_eventManager.Send(type, DataOf(2, values));
        SwitchOn(log);
        GameMain.s_eventManager.Send(type, DataOf(1, values));
        GameMain.s_eventManager.Send(type, new ObjectDictionary());
        Assert.Empty(_log);
        GameMain.s_eventManager.Send(type, DataOf(2, values));
        Assert.EndsWith($"EventHandler.{name}Handler: Role id: 2, Role name: Role 2{details}, Logic frame: 120", Assert.Single(_log));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Events_for_logs_or_scripts_do_not_change_the_data_of_the_next_event(bool isLog)
    {
        // This is role 2's shared data for its next event, already partly filled. EnterFight sends
        // an event of its own in between and must use separate data for it.
        ObjectDictionary next = _table[2].GetMsgContext(RoleMsgContextType.RoleCommon, true);
        next.SetInt(EventKey.StarID, 5);
        if (isLog) SwitchOn(GameLogType.Event_RoleEnterFight);
        else RoleModel.s_Enable_EnterFight = true;
        _table.Hear(EventMessageType.RoleEnterFight);
        _table[2].model.EnterFight();
        Assert.Equal(["RoleEnterFight RoleID=2"], _table.Heard);
        // StarID must still be the sole entry. A RoleID left behind by the other event would raise
        // the count to 2.
        Assert.Equal((1, 5), (next.Count, next.GetInt(EventKey.StarID)));
    }

    [Fact]
    public void Every_event_has_exactly_one_built_in_listener()
    {
        GameLog.s_logEnable = true;
        // Switches on all log types, so that the handlers also run their logging code when they
        // get null as data.
        Array.Fill(GameLog.s_aLogs, true);
        for (int i = 0; i < (int)EventMessageType.Count; i++)
        {
            Assert.Single(GameMain.s_eventManager.mapListeners[i]);
            GameMain.s_eventManager.Send(i, null);
        }
    }

    [Fact]
    public void Food_touched_by_two_roles_at_once_is_eaten_only_by_the_first()
    {
        Food food = new() { id = 5, model = new FoodModel { meta = new DynamicMeta { id = 30 } } };
        // The model needs a reference back to its food, since the two are created separately here.
        food.model.owner = food;
        GameLogic.s_foods.Add(food);
        _table.Hear(EventMessageType.RoleFoodCollision);
        _table.Hear(EventMessageType.RoleFoodCollect);
        // Role 2 comes first on purpose: the food must go to the role whose event arrives first,
        // not to the one with the lowest ID.
        foreach (int id in new[] { 2, 1 })
        {
            ObjectDictionary context = _table[id].GetMsgContext(RoleMsgContextType.RoleCommon, true);
            context.SetInt(EventKey.RoleID, id);
            context.SetInt(EventKey.FoodID, 5);
            GameMain.s_eventManager.Send(EventMessageType.RoleFoodCollision, context);
        }
        // The built-in listener was added before the table's, so it sends RoleFoodCollect before
        // the table hears the collision that caused it. It also adds FoodMetaID to the data, but
        // not for role 1, which comes too late.
        Assert.Equal(
            ["RoleFoodCollect RoleID=2 FoodID=5 FoodMetaID=30", "RoleFoodCollision RoleID=2 FoodID=5 FoodMetaID=30", "RoleFoodCollision RoleID=1 FoodID=5"],
            _table.Heard);
        Assert.Same(_table[2], food.componentCatch.role);
    }

    [Fact]
    public void A_skill_event_without_a_skill_is_logged_as_an_error()
    {
        GameMain.s_eventManager.Send(EventMessageType.Skill_AJP_Move, new ObjectDictionary());
        // This error is logged although no log type has been switched on.
        Assert.EndsWith("EventHandler.Skill_AJP_MoveHandler: Can not find ActionSequence !", Assert.Single(_log));
    }

    [Fact]
    public void A_battle_that_is_ended_during_a_frame_completes_that_frame_first()
    {
        // Replaces the battle of _table with one that has no roles. Only the static state that the
        // constructor sets up is needed.
        new Table(roles: 0);
        GameLogic.s_match.mode = new EndingMode { Log = _log };
        // Makes the end of the battle send an error replay. That fails for lack of a valid
        // address, and the logged error marks the moment when the battle is really ended.
        GameLogic.s_errorStep = true;
        GameMain.s_gameLogic.EnableLogic(true);
        GameMain.s_gameLogic.Simulate();
        Assert.EndsWith("EventHandler.L2C_BattleFinishHandler: Send error replay to server failed: Invalid url !", _log.Last());
    }

    /// <summary>
    /// Ends the battle from within Simulate and checks in AfterSimulate, later in the same frame,
    /// that the end has not been handled yet. Handling it at once would take the battle away from
    /// the code that is still running the frame.
    /// </summary>
    private sealed class EndingMode : BaseMode
    {
        public required LogLines Log;

        public override void Simulate() => GameMain.s_eventManager.Send(EventMessageType.L2C_BattleFinish, null);

        public override void AfterSimulate() => Assert.Empty(Log);
    }
}
