using QVEngine.LuaType;

namespace Game;

/// <summary>Checks whether a role has any of the listed effect states. A missing role counts as a role without states.</summary>
public sealed class StateTypeCondition : Condition
{
    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = -1;
        if (!Knows(cm, Operation.Find(cm.op)))
        {
            Report(cm, "StateTypeCondition.GetValue: Unsupport op: ", cm.op);
            return true;
        }
        v1 = HasState(GameMain.s_conditions.GetTarget(cm.v1, cxt, cm), cm.GetSplitV2()) ? 1 : 0;
        v2 = 1;
        return true;
    }

    public override bool Knows(ConditionMeta cm, OperationType op) => op == OperationType.InOperation;

    private static bool HasState(Role? role, string[] states)
    {
        if (role == null) return false;
        foreach (string state in states)
        {
            if (role.HasEffectState(state)) return true;
        }
        return false;
    }
}
