using QVEngine.LuaType;

namespace Game;

/// <summary>Which kind of role somebody is, or of food a role has eaten: the id of its row in the tables.</summary>
public sealed class IdCondition : Condition
{
    /// <summary>Stands for what was eaten, where all other names stand for a role.</summary>
    public const string Food = "food";

    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = -1;
        if (!IsNumber(cm.v2, out v2))
        {
            Report(cm, "IdCondition.GetValue: v2 is no number: ", cm.v2);
            return false;
        }
        if (cm.v1 == Food) return cxt.TryGetInt(EventKey.FoodMetaID, out v1);
        if (GameMain.s_conditions.GetTarget(cm.v1, cxt, cm) is not { } role)
        {
            Report(cm, "IdCondition.GetValue: There is no role: ", cm.v1);
            return false;
        }
        v1 = role.model.meta.id;
        return true;
    }
}
