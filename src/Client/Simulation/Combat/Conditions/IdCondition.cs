using QVEngine.LuaType;

namespace Game;

/// <summary>Checks the configuration id of a role, or of the food that a role has just eaten.</summary>
public sealed class IdCondition : Condition
{
    /// <summary>
    /// In config tables, this name stands for the food that the role has just eaten. It only works in skills that are triggered by eating.
    /// All other names stand for roles.
    /// </summary>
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
            if (cm.v1 != "attack_source" || !ConditionManager.IsHitOrDeath(cxt)) Report(cm, "IdCondition.GetValue: There is no role: ", cm.v1);
            return false;
        }
        v1 = role.model.meta.id;
        return true;
    }
}
