using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Runs a skill's actions one after another. The next action starts when the current one's duration is over, or earlier if an event
/// triggers it. Each skill of a role has one sequence, which is restarted whenever the skill is used.
/// </summary>
public sealed class ActionSequence : BaseData
{
    public const int s_nStartActionID = 1;
    public const int s_nEndActionID = 0;

    /// <summary>The maximum number of jumps to another action within a logic frame. Prevents endless loops.</summary>
    private const int MaxJumpsPerFrame = 16;

    public Role triggerRole = null!;
    public SkillType skillType;
    public int skillOpType;
    public readonly List<SkillAction> listActions = [];
    public readonly Dictionary<int, SkillAction> mapActions = [];
    public SkillAction? curAction;

    private bool isRunning;
    private bool isComplete = true;
    private int _jumpFrame;
    private int _jumps;

    public ActionSequence(string name)
    {
        id = GameIDGen.NextActionSequenceID();
        this.name = name;
    }

    /// <summary>
    /// A copy of the context with which the skill was started. Also sent with the events that the skill raises while it runs.
    /// </summary>
    public ObjectDictionary Context { get; } = new();

    public bool IsRunning() => isRunning;
    public bool IsComplete() => isComplete;
    public bool IsReceiveJump(SkillJumpType type) => isRunning && curAction != null && curAction.IsReceiveJump(type);

    /// <summary>
    /// Returns the number of logic frames until the sequence is complete, or int.MaxValue if that is unknown, because another action may
    /// follow the current one.
    /// </summary>
    public int FramesLeft()
    {
        if (isComplete || curAction == null) return 0;
        return curAction.metaAction.nextActions.Count > 0 ? int.MaxValue : Math.Max(curAction.metaAction.duration - curAction.frame + 1, 1);
    }

    public void Init(Role trigger, SkillType skillType, int skillOpType) =>
        (triggerRole, this.skillType, this.skillOpType) = (trigger, skillType, skillOpType);

    public void AddAction(SkillAction action)
    {
        if (mapActions.TryAdd(action.metaAction.id, action)) listActions.Add(action);
        else SkillLog.Error($"ActionSequence.AddAction: Action id: {action.metaAction.id} is already existed !");
    }

    public SkillAction? GetAction(int actionID) => mapActions.GetValueOrDefault(actionID);

    /// <summary>Copies the context with which the skill was started, and adds this sequence and its caster.</summary>
    public void SetContext(ObjectDictionary cxt)
    {
        Context.Clear();
        GameUtil.CopyFromTo(cxt, Context);
        Context[EventKey.ContextSequence] = this;
        Context[EventKey.RoleTrigger] = triggerRole;
    }

    public void Start()
    {
        curAction = GetAction(s_nStartActionID);
        if (curAction == null)
        {
            SkillLog.Error($"ActionSequence.Start: Can not find first action id: {s_nStartActionID} int the ActionSequence !");
            return;
        }
        isRunning = true;
        isComplete = false;
        GameLogic.s_actionQuene.Add(this);
        SkillLog.Write(GameLogType.Skill_ActionJump, triggerRole.id,
            $"ActionSequence.Start: Cur Act id: {curAction.id}, Cur Act name: {curAction.name}, Logic frame: {GameLogic.s_logicFrame}");
        triggerRole.view?.audio.Try(skillOpType, static (audio, slot) => audio.BeginSkill(slot));
        curAction.Start(false);
        GameDataCollect.BeginSkill(triggerRole.id, id, skillOpType);
    }

    public void Simulate()
    {
        if (curAction == null || isComplete) return;
        if (!curAction.WillComplete())
        {
            curAction.Simulate();
            return;
        }
        curAction.Complete();
        GameMain.s_eventManager.Send(EventMessageType.Skill_AJP_ActionComplete, Context);
    }

    /// <summary>
    /// Starts the next action in response to an event. If the tables list several actions for the event, starts the first one whose
    /// conditions are met.
    /// </summary>
    /// <param name="cxt">The event's context, which the conditions check.</param>
    /// <param name="completeProjectile">Whether to end the current action's projectile before the next action starts.</param>
    public void NextAction(int eventID, ObjectDictionary cxt, bool completeProjectile)
    {
        if (curAction == null) return;
        bool waited = false;
        foreach (ActionJumpMeta jump in curAction.metaAction.nextActions)
        {
            if (jump.eventID != eventID) continue;
            waited = true;
            if (!IsOpen(jump, cxt)) continue;
            if (jump.nextActionId == s_nEndActionID) break;
            if (GetAction(jump.nextActionId) is not { } next) continue;
            Jump(curAction, next, completeProjectile);
            return;
        }
        // No action was started. End the sequence if the tables contain a jump for this event, or if the current action is over.
        if (waited || eventID == (int)EventMessageType.Skill_AJP_ActionComplete) Complete();
    }

    private bool IsOpen(ActionJumpMeta jump, ObjectDictionary cxt)
    {
        foreach (ConditionMeta condition in jump.nextConditions)
        {
            if (GameMain.s_conditions.DoCondition(condition, cxt, out string reason)) continue;
            SkillLog.Write(GameLogType.Skill_ActionCondition, triggerRole.id,
                $"ActionSequence.NextAction: DoCondition fail: {reason}, Role id: {triggerRole.id}, Role name: {triggerRole.name}, Logic frame: {GameLogic.s_logicFrame}, " +
                $"ActSeq name: {name}, Next Act id: {jump.nextActionId}, Condition: {ConditionManager.Describe(condition, cxt)}");
            return false;
        }
        return true;
    }

    private void Jump(SkillAction from, SkillAction to, bool completeProjectile)
    {
        SkillLog.Write(GameLogType.Skill_ActionJump, triggerRole.id,
            $"ActionSequence.NextAction: Cur Act id: {from.id}, Cur Act name: {from.name}, Next Act id: {to.id}, Next Act name: {to.name}, " +
            $"Complete Projectile: {completeProjectile}, Logic frame: {GameLogic.s_logicFrame}");
        if (completeProjectile) from.DestroyProjectile();
        from.Complete();
        if (IsEndless())
        {
            SkillLog.Error($"ActionSequence.NextAction: Skill {name} jumps without end from action {from.id} to {to.id}: it was stopped !");
            Complete();
            return;
        }
        curAction = to;
        to.Start(true);
    }

    private bool IsEndless()
    {
        if (_jumpFrame != GameLogic.s_logicFrame) (_jumpFrame, _jumps) = (GameLogic.s_logicFrame, 0);
        return ++_jumps > MaxJumpsPerFrame;
    }

    public void Complete()
    {
        if (isComplete) return;
        if (curAction is { } last)
        {
            last.Complete();
            if (last.isSetTrigger) triggerRole.view?.animator.Try(last.metaAction.animation!, static (animator, name) => animator.SetAnimTriggerByName(name));
            else if (!last.metaAction.isLastAction) triggerRole.view?.animator.Try(static animator => animator.EndSkill());
        }
        curAction = null;
        foreach (SkillAction action in listActions) action.Clear();
        isRunning = false;
        isComplete = true;
        GameLogic.s_actionQuene.Remove(this);
        triggerRole.view?.audio.Try(skillOpType, static (audio, slot) => audio.EndSkill(slot));
        SkillLog.Write(GameLogType.Skill_ActionSequenceComplete, triggerRole.id,
            $"ActionSequence.Complete: Role id: {triggerRole.id}, ActSeq name: {name}, ActSeq id: {id}, Logic frame: {GameLogic.s_logicFrame}");
    }

    public void Destroy() { }
}
