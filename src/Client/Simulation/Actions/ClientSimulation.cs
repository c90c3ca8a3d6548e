using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>
/// Carries out the players' actions of a frame and sends those of the player on this machine, who waits for them to come
/// back like everybody: at most the newest move and one other each frame.
/// </summary>
public sealed partial class ClientSimulation
{
    private List<FightPlayerAction>? _stepData;

    // A frame sends one move, the newest; the others wait for a frame each.
    private UserAction? actionSendMove;
    private readonly List<UserAction> actionSendSkillQueue = [];

    /// <summary>Received for this frame, by role. Only players and bots act.</summary>
    private readonly Dictionary<int, List<UserAction>> wait4ExecuteActions = [];

    // Filled anew in every frame: whoever sends them is through with them when he returns.
    private readonly LockstepLockStepActionNotify lockStepNotify = new();
    private readonly FightAction fa_Move = new();
    private readonly FightAction fa_Skill = new();

    /// <summary>Where the actions of this player go.</summary>
    internal Action<LockstepLockStepActionNotify> send = ProtocolUtil.SendLockStepActionNotify;

    public void Init()
    {
        for (int i = 0; i < GameLogic.s_roles.RoleCount; i++) wait4ExecuteActions[GameLogic.s_roles.GetByIndex(i)!.id] = [];
    }

    /// <summary>What the players did in the last frame, as it came.</summary>
    public List<FightPlayerAction>? GetStepData() => _stepData;

    public void AddActionMove(UserAction? action)
    {
        if (actionSendMove != null) GameLogic.s_actionPool.Recovery(actionSendMove);
        actionSendMove = action;
    }

    /// <summary>
    /// While buttons are held, each frame adds an aim for each: only the newest of a slot is sent, in the place of the
    /// one before, or the use of the skill would wait for all of them.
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

    /// <summary>Of this press of the button, not of the one before.</summary>
    private int FindUnsentAim(int slot)
    {
        for (int i = actionSendSkillQueue.Count - 1; i >= 0; i--)
        {
            if (actionSendSkillQueue[i] is SkillOperationAction queued && queued.Slot == slot) return queued.IsAim ? i : -1;
        }
        return -1;
    }

    /// <summary>Takes what the players did in a frame, before it is simulated.</summary>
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

    /// <param name="hash">Of the state that the other clients compare.</param>
    /// <param name="forceSend">Also when there is no action to send.</param>
    public void Simulate(int hash, bool forceSend)
    {
        processActions();
        sendActions(hash, forceSend);
    }

    /// <summary>In the roles' order, not in that of arrival: it is the same on all clients.</summary>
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

    /// <summary>Lets a recorded action act. What was dropped then is dropped again.</summary>
    internal void Replay(int step, int uid, FightAction recorded)
    {
        if (!wait4ExecuteActions.ContainsKey(uid) || UserAction.Parse(step, uid, recorded) is not { } action) return;
        Act(action);
        GameLogic.s_actionPool.Recovery(action);
    }

    /// <summary>One that fails costs nobody his own.</summary>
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

    /// <summary>Forgets all that is under way, in either direction.</summary>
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
