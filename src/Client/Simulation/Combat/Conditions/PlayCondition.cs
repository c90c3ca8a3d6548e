using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Compares two equal constants, so the condition is always met if its operator is <c>==</c>, and never if it is <c>!=</c>.
/// </summary>
public sealed class PlayCondition : Condition
{
    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = -1;
        return true;
    }
}
