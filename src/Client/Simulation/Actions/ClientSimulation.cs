using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>
/// Applies the actions of all players in each logic frame, and sends the local player's actions to the server. The local player's actions
/// only take effect when the server sends them back.
/// </summary>
public sealed partial class ClientSimulation
{
    private List<FightPlayerAction>? _stepData;

    // In each logic frame, the client sends its newest movement and one other action. Further actions wait in the queue.
    private UserAction? actionSendMove;
    private readonly List<UserAction> actionSendSkillQueue = [];

    /// <summary>The actions to apply in this logic frame, by role id. Only players and bots have an entry.</summary>
    private readonly Dictionary<int, List<UserAction>> wait4ExecuteActions = [];

    // These objects are reused for every message. That is safe because a message is serialized as soon as it is sent.
    private readonly LockstepLockStepActionNotify lockStepNotify = new();
    private readonly FightAction fa_Move = new();
    private readonly FightAction fa_Skill = new();

    /// <summary>Sends the local player's actions. Replaced in solo battles and tests, which have no server.</summary>
    internal Action<LockstepLockStepActionNotify> send = ProtocolUtil.SendLockStepActionNotify;

    public void Init()
    {
        for (int i = 0; i < GameLogic.s_roles.RoleCount; i++) wait4ExecuteActions[GameLogic.s_roles.GetByIndex(i)!.id] = [];
    }

    /// <summary>Returns the actions for the current logic frame, as received from the server.</summary>
    public List<FightPlayerAction>? GetStepData() => _stepData;

    public void AddActionMove(UserAction? action)
    {
        if (actionSendMove != null) GameLogic.s_actionPool.Recovery(actionSendMove);
        actionSendMove = action;
    }

    /// <summary>
    /// Queues an action. While a skill button is held, this is called repeatedly with the current aim. If the previous aim is still in the
    /// queue, the new one replaces it, so that outdated aims don't delay the use of the skill.
    /// </summary>
    public void AddActionSkill(UserAction? action)
    {
        if (action == null) return;
        int older = action is SkillOperationAction { IsAim: true } aim ? FindUnsentAim(aim.Slot) : -1;
        if (older < 0)
        {
            actionSendSkillQueue.Add(action);
            return;
        }
        GameLogic.s_actionPool.Recovery(actionSendSkillQueue[older]);
        actionSendSkillQueue[older] = action;
    }

    /// <summary>
    /// Finds a queued aiming action for this skill slot that a newer one can replace. Returns its index, or -1 if there is none. Only the
    /// slot's newest action can be replaced, because older ones belong to earlier button presses.
    /// </summary>
    private int FindUnsentAim(int slot)
    {
        for (int i = actionSendSkillQueue.Count - 1; i >= 0; i--)
        {
            if (actionSendSkillQueue[i] is SkillOperationAction queued && queued.Slot == slot) return queued.IsAim ? i : -1;
        }
        return -1;
    }

    /// <summary>Parses all players' actions for a logic frame. Called before that frame is simulated.</summary>
    public void ReceiveLockStepActions(int step, List<FightPlayerAction> data)
    {
        _stepData = data;
        for (int r = 0; r < data.Count; r++)
        {
            int uid = data[r].roleIndex;
            List<FightAction> actions = data[r].actions;
            for (int i = 0; i < actions.Count; i++)
            {
                if (!wait4ExecuteActions.TryGetValue(uid, out List<UserAction>? waiting))
                {
                    UserAction.Drop(step, uid, actions[i].type, "no player and no bot has this id");
                    continue;
                }
                if (UserAction.Parse(step, uid, actions[i]) is not { } action) continue;
                waiting.Add(action);
                if (IsLog(GameLogType.OP_ReceiveActions, uid))
                    Log($"ReceiveLockStepActions: Frame: {step}, Role count: {data.Count}, Role index: {r}, Role id: {uid}, Action count: {actions.Count}, Action index: {i}, Action: {action}");
            }
        }
    }

    /// <param name="hash">The state hash to send to the server, which uses it to detect desyncs.</param>
    /// <param name="forceSend">Whether to send a message even if the local player has no new actions.</param>
    public void Simulate(int hash, bool forceSend)
    {
        processActions();
        sendActions(hash, forceSend);
    }

    /// <summary>Applies all actions in the order of the roles, which is the same on all clients.</summary>
    private void processActions()
    {
        int count = GameLogic.s_roles.RoleCount;
        for (int index = 0; index < count; index++)
        {
            Role? role = GameLogic.s_roles.GetByIndex(index);
            if (role == null || !wait4ExecuteActions.TryGetValue(role.id, out List<UserAction>? actions)) continue;
            for (int i = 0; i < actions.Count; i++)
            {
                Act(actions[i]);
                if (IsLog(GameLogType.OP_ProcessActions, role.id))
                    Log($"processActions: Frame: {GameLogic.s_logicFrame}, Role id: {role.id}, Role name: {role.name}, Action count: {actions.Count}, Action index: {i}, Action: {actions[i]}");
            }
            Return(actions);
        }
    }

    /// <summary>Applies a recorded action. Invalid actions are dropped, as they were in the original battle.</summary>
    internal void Replay(int step, int uid, FightAction recorded)
    {
        if (!wait4ExecuteActions.ContainsKey(uid) || UserAction.Parse(step, uid, recorded) is not { } action) return;
        Act(action);
        GameLogic.s_actionPool.Recovery(action);
    }

    /// <summary>Applies an action. Exceptions are logged, so that the remaining actions are still applied.</summary>
    private static void Act(UserAction action) => action.Try(static action => action.ProcessAction());

    private void sendActions(int hash, bool forceSend)
    {
        lockStepNotify.actions.Clear();
        if (actionSendMove != null)
        {
            Hand(actionSendMove, fa_Move, GameLogType.OP_SendMove);
            actionSendMove = null;
        }
        if (actionSendSkillQueue.Count > 0)
        {
            Hand(actionSendSkillQueue[0], fa_Skill, GameLogType.OP_SendActions);
            actionSendSkillQueue.RemoveAt(0);
        }
        if (lockStepNotify.actions.Count == 0 && !forceSend) return;

        lockStepNotify.step = GameLogic.s_logicFrame;
        lockStepNotify.hash = hash;
        send(lockStepNotify);
    }

    private void Hand(UserAction action, FightAction fa, GameLogType log)
    {
        fa.type = action.type;
        fa.@params.Clear();
        fa.@params.AddRange(action.param);
        lockStepNotify.actions.Add(fa);
        if (IsLog(log, action.roleID)) Log($"sendActions: Frame: {GameLogic.s_logicFrame}, Role id: {action.roleID}, Action: {action}");
        GameLogic.s_actionPool.Recovery(action);
    }

    /// <summary>Discards all actions that haven't been sent or applied yet.</summary>
    public void ClearSendAndReceiveActions()
    {
        foreach (List<UserAction> actions in wait4ExecuteActions.Values) Return(actions);
        Return(actionSendSkillQueue);
        AddActionMove(null);
    }

    private static void Return(List<UserAction> actions)
    {
        foreach (UserAction action in actions) GameLogic.s_actionPool.Recovery(action);
        actions.Clear();
    }

    private static bool IsLog(GameLogType type, int id) => GameLog.s_logEnable && GameLog.IsLogSkill(type, id);

    private static void Log(string text) => GameUtil.LogInfo("ClientSimulation." + text, GameUtil.CHANNEL_SCENE, true);
}
