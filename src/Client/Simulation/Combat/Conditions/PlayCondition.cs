using QVEngine.LuaType;

namespace Game;

/// <summary>A condition whose result depends only on its operator: always met for <c>==</c>, never met for <c>!=</c>.</summary>
public sealed class PlayCondition : Condition
{
    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = -1;
        return true;
    }
}
