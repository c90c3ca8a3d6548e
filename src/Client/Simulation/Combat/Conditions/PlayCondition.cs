using QVEngine.LuaType;

namespace Game;

/// <summary>A condition that is always met.</summary>
public sealed class PlayCondition : Condition
{
    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = -1;
        return true;
    }
}
