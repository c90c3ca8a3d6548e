using QVEngine.LuaType;

namespace Game;

/// <summary>A condition that tests nothing. It compares two equal values, so <c>==</c> is always met and <c>!=</c> never.</summary>
public sealed class PlayCondition : Condition
{
    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = -1;
        return true;
    }
}
