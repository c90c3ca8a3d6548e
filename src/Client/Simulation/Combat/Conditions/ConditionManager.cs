using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>Evaluates the conditions for starting and continuing skills.</summary>
public sealed class ConditionManager
{
    /// <summary>The names by which conditions and filters in tables refer to roles.</summary>
    public static readonly string[] s_valueConditionTypes = ["self", "attack_target", "attack_source", "state_target"];

    private static readonly Dictionary<string, Condition> s_conditions = new()
    {
        [nameof(ConditionType.PropertyCondition)] = new PropertyCondition(),
        [nameof(ConditionType.TerrainCondition)] = new TerrainCondition(),
        [nameof(ConditionType.TagCondition)] = new TagCondition(),
        [nameof(ConditionType.StateTypeCondition)] = new StateTypeCondition(),
        [nameof(ConditionType.IdCondition)] = new IdCondition(),
        [nameof(ConditionType.PlayCondition)] = new PlayCondition(),
    };

    public void Init()
    {
        for (OperationType type = 0; type < OperationType.Count; type++)
            GameUtil.LogInfo($"ConditionManager.createOperation: Operation Type: {type}, Value: {(int)type}", GameUtil.CHANNEL_SKILL, true);
        for (ConditionType type = 0; type < ConditionType.Count; type++)
            GameUtil.LogInfo($"ConditionManager.createCondition: Condition Type: {type}, Value: {(int)type}", GameUtil.CHANNEL_SKILL, true);
    }

    /// <summary>Returns whether a condition is met.</summary>
    /// <param name="strFailTip">Set to the message to log if the condition isn't met. Ignore it if the condition is met.</param>
    public bool DoCondition(ConditionMeta cm, ObjectDictionary? cxt, out string strFailTip)
    {
        int v1 = -1, v2 = -1;
        strFailTip = "";
        if (Find(cm.meta) is { } condition)
        {
            strFailTip = cm.failTip;
            if (!condition.GetValue(cm, cxt, out v1, out v2)) return false;
        }
        else if (GameUtil.IsFirstFault(cm))
        {
            GameUtil.LogError("ConditionManager.DoConditionParser: Can not find condition: " + cm.meta, GameUtil.CHANNEL_SKILL, true);
        }

        OperationType op = Operation.Find(cm.op);
        if (op == OperationType.Count && GameUtil.IsFirstFault(cm))
            GameUtil.LogError("ConditionManager.DoOperation: Can not find operation: " + cm.op, GameUtil.CHANNEL_SKILL, true);
        return op.GetResult(v1, v2);
    }

    /// <summary>
    /// Returns the role that a name, such as "attack_target", refers to in the context of an event. Returns null if there is no such role.
    /// </summary>
    /// <param name="row">The table row that contains the name, for error messages.</param>
    public Role? GetTarget(string target, ObjectDictionary? cxt, object row)
    {
        switch (Array.IndexOf(s_valueConditionTypes, target))
        {
            case 0: return cxt.GetRole(EventKey.RoleID);
            case 1: return IsDuring(cxt, EventMessageType.RoleAttackHP, EventMessageType.RoleKillComplete) ? cxt.GetRole(EventKey.RoleVictimID) : null;
            case 2: return IsHitOrDeath(cxt) ? cxt.GetRole(EventKey.RoleAttackerID) : null;
            case 3: return cxt.GetRole(EventKey.RoleStateTargetID);
        }
        if (GameUtil.IsFirstFault(row)) GameUtil.LogError("ConditionManager.GetTarget: Unsupport condition target: " + target, GameUtil.CHANNEL_SKILL, true);
        return null;
    }

    /// <summary>Describes a condition for the log. For operators such as "&lt;", adds the compared numbers.</summary>
    internal static string Describe(ConditionMeta cm, ObjectDictionary? cxt)
    {
        string text = string.Join(' ', cm.meta, cm.v1, cm.op, cm.v2).Replace("  ", " ");
        if (Operation.Find(cm.op) >= OperationType.InOperation || Find(cm.meta)?.GetValue(cm, cxt, out int v1, out int v2) != true) return text;
        return $"{text} ({v1} {cm.op} {v2})";
    }

    /// <summary>Returns the condition whose type has this name, or null if there is none.</summary>
    internal static Condition? Find(string kind) => s_conditions.GetValueOrDefault(kind);

    /// <summary>Returns whether the event can have an "attack_source". It has none if nobody attacked, for example in the poison zone.</summary>
    internal static bool IsHitOrDeath(ObjectDictionary? cxt) => IsDuring(cxt, EventMessageType.RoleDamageHP, EventMessageType.RoleEndDead);

    private static bool IsDuring(ObjectDictionary? cxt, EventMessageType one, EventMessageType other) =>
        cxt.TryGetInt(EventKey.ContextEventID, out int id) && (id == (int)one || id == (int)other);
}
