/*
 * Reduces a list of terrain numbers to the single v2 that the operator compares with the owner's
 * terrain.
 */
using QVEngine.LuaType;

namespace Game;

/// <summary>Checks the type of terrain on which the skill's owner stands.</summary>
public sealed class TerrainCondition : Condition
{
    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = -1;
        if (cxt.GetRole(EventKey.RoleID) is not { } owner)
        {
            Report(cm, "TerrainCondition.GetValue: There is no role: ", EventKey.RoleID);
            return false;
        }

        v1 = (int)owner.model.terrainInfo.type;
        foreach (string terrain in cm.GetSplitV2())
        {
            if (!IsNumber(terrain, out v2))
            {
                Report(cm, "TerrainCondition.GetValue: v2 is no number: ", cm.v2);
                return false;
            }
            // Stops at a match so that v2 keeps it. For the list 1, 3, 5, terrain 3 gives v2 = 3,
            // and terrain 4 ends with v2 = 5, which is unequal.
            if (v1 == v2) break;
        }
        return true;
    }

    /// <summary>
    /// Ordering operators need exactly one number, because with several, v2 depends on where the
    /// loop stopped.
    /// </summary>
    public override bool Knows(ConditionMeta cm, OperationType op) =>
        op is OperationType.InOperation or OperationType.NotInOperation or OperationType.EQUOperation or OperationType.NEQOperation
        || (base.Knows(cm, op) && cm.GetSplitV2().Length == 1);
}
