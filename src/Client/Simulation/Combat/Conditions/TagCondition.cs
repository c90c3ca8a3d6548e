using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Checks a role's tags. Depending on the operator, the role must have at least one of the given tags, or none of them. A missing role
/// counts as a role without tags.
/// </summary>
public sealed class TagCondition : Condition
{
    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = -1;
        if (!Knows(cm, Operation.Find(cm.op)))
        {
            Report(cm, "TagCondition.GetValue: Unsupport op: ", cm.op);
            return true;
        }
        // The skill's owner is needed because some tags, such as those for friends and enemies, are relative to it.
        if (cxt.GetRole(EventKey.RoleID) is not { } owner)
        {
            Report(cm, "TagCondition.GetValue: There is no role: ", EventKey.RoleID);
            return false;
        }
        v1 = HasTag(GameMain.s_conditions.GetTarget(cm.v1, cxt, cm), cm.GetSplitV2(), owner) ? 1 : 0;
        v2 = 1;
        return true;
    }

    public override bool Knows(ConditionMeta cm, OperationType op) => op is OperationType.InOperation or OperationType.NotInOperation;

    private static bool HasTag(Role? role, string[] tags, Role owner)
    {
        if (role == null) return false;
        foreach (string tag in tags)
        {
            if (role.HasTag(tag, owner)) return true;
        }
        return false;
    }
}
