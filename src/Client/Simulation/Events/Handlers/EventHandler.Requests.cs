/*
 * Routes an ActionCreate event to a handler by its action type, using a table that is built once.
 * The handler checks the values in the request, creates a UserAction for the local player and
 * passes it to Queue. Nothing here changes a role directly: the action goes to the lockstep
 * simulation. Requests with an unknown type or missing values are dropped without a message.
 */
using com.quorvanel.zorva.protocol.game;
using QVEngine.LuaType;

namespace Game;

// Turns requests from buttons and scripts into actions of the local player. A role id in the request is ignored.
public static partial class EventHandler
{
    private delegate UserAction? CreateSkillAction(ActionType type, int roleID, SkillOpJoystickType soType, int dir, int len, int holdTime);

    /// <summary>The handler for each action type. There is none for movement, which comes directly from the joystick.</summary>
    public static readonly CallBack_EventHandler?[] s_aAcitonType2Func = MakeRequestTable();

    private static CallBack_EventHandler?[] MakeRequestTable()
    {
        var table = new CallBack_EventHandler?[(int)ActionType.Count];
        // The player id is read when a request arrives, not when the table is built, so the table
        // stays valid from one battle to the next.
        table[(int)ActionType.LevelUp] = _ => Queue(ActionFactory.CreateLevelUpAction(GameLogic.s_roles.playerId));
        table[(int)ActionType.Revive] = _ => Queue(ActionFactory.CreateReviveAction(GameLogic.s_roles.playerId));
        table[(int)ActionType.Climb] = ClimbHandler;
        table[(int)ActionType.Dive] = DiveHandler;
        // Each skill owns a block of Phases consecutive action types, in the order start, process,
        // use, cancel. For the first skill, Skill1Start + 2 is its use. The blocks must reach
        // exactly to Count: a single type added after them would be taken for a skill start, and
        // type + 1 would then lie outside the table.
        for (ActionType type = ActionType.Skill1Start; type < ActionType.Count; type += SkillOperationAction.Phases)
        {
            table[(int)type] = data => RequestSkill(data, ActionFactory.CreateSkillStartAction, GameLogType.Skill_SendSkillStart, "Start");
            table[(int)type + 1] = data => RequestSkill(data, ActionFactory.CreateSkillProcessAction, GameLogType.Skill_SendSkillProcess, "Process");
            table[(int)type + 2] = data => RequestSkill(data, ActionFactory.CreateSkillUseAction, GameLogType.Skill_SendSkillUse, "Use");
            table[(int)type + 3] = data => RequestSkill(data, ActionFactory.CreateSkillCancelAction, GameLogType.Skill_SendSkillCancel, "Cancel");
        }
        return table;
    }

    public static void ActionCreateHandler(ObjectDictionary? data)
    {
        int type = data.GetInt(EventKey.ActionType, -1);
        // The cast to uint turns a negative type into a huge number, so one comparison covers both
        // ends of the range. A missing type gives -1, which becomes 4294967295 and is rejected.
        // Types without a handler are null and are skipped.
        if ((uint)type < (uint)s_aAcitonType2Func.Length) s_aAcitonType2Func[type]?.Invoke(data);
    }

    private static void ClimbHandler(ObjectDictionary? data)
    {
        // Only the id of the climb area goes into the action, not the config object from the
        // request.
        if (data.Get<ClimbConfig_Fix>(EventKey.Climb) is { } climb) Queue(ActionFactory.CreateClimbAction(GameLogic.s_roles.playerId, climb.cc.id));
    }

    private static void DiveHandler(ObjectDictionary? data)
    {
        if (data.Get<DiveConfig_Fix>(EventKey.Dive) is { } dive) Queue(ActionFactory.CreateDiveAction(GameLogic.s_roles.playerId, dive.dc.id));
    }

    /// <summary>
    /// Shared by all skill slots: the table entry picks the phase through create, while the action
    /// type in the request tells create which slot is meant.
    /// </summary>
    private static void RequestSkill(ObjectDictionary? data, CreateSkillAction create, GameLogType log, string phase)
    {
        // All five values are required. If one is missing, no action is created, rather than one
        // with default values.
        if (!data.TryGetInt(EventKey.ActionType, out int type) || !data.TryGetInt(EventKey.SkillOpJSType, out int soType)
            || !data.TryGetInt(EventKey.SkillDir, out int opDir) || !data.TryGetInt(EventKey.SkillDirLen, out int len)
            || !data.TryGetInt(EventKey.SkillHoldTime, out int holdTime)) return;

        int id = GameLogic.s_roles.playerId;
        // The requested direction is converted by CameraUtil before it enters the action, so the
        // simulation receives only the adjusted angle. The log shows both.
        int dir = CameraUtil.OpToRoleDeg(opDir);
        Queue(create((ActionType)type, id, (SkillOpJoystickType)soType, dir, len, holdTime));
        if (GameLog.s_logEnable && GameLog.IsLogSkill(log, id))
            EventLog.Write($"EventHandler.Skill{phase}Handler: Role id: {id}, Role name: {GameLogic.s_roles.player?.name}, SkillJSType: {(SkillOpJoystickType)soType}, SkillDir: {opDir}, SkillDirAdjust: {dir}, SkillDirLen: {len}, HoldTime: {holdTime}, Logic frame: {GameLogic.s_logicFrame}");
    }

    private static void Queue(UserAction? action) => GameLogic.s_lockstep.simulation.AddActionSkill(action);
}
