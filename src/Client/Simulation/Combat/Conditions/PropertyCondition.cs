/*
 * Reads the owner's current value into v1 and the configured threshold into v2, converting a
 * percentage to an absolute amount first.
 */
using System;
using QVEngine.LuaType;

namespace Game;

/// <summary>Compares the HP or energy of the skill's owner with a number or a percentage.</summary>
public sealed class PropertyCondition : Condition
{
    public override bool GetValue(ConditionMeta cm, ObjectDictionary? cxt, out int v1, out int v2)
    {
        v1 = v2 = 0;
        bool hp = cm.v1 == "hp";
        // An unsupported v1 leaves both numbers at 0 and still returns true, so the operator
        // decides: == is met, < is not.
        if (!hp && cm.v1 != "energy")
        {
            Report(cm, "PropertyCondition.GetValue: Unsupport v1: ", cm.v1);
            return true;
        }
        if (cxt.GetRole(EventKey.RoleID) is not { } owner)
        {
            Report(cm, "PropertyCondition.GetValue: There is no role: ", EventKey.RoleID);
            return false;
        }

        bool percent = cm.v2.EndsWith('%');
        if (!IsNumber(percent ? cm.v2.AsSpan(0, cm.v2.Length - 1) : cm.v2, out v2))
        {
            Report(cm, "PropertyCondition.GetValue: v2 is no number: ", cm.v2);
            return false;
        }
        v1 = hp ? owner.model.Hp : owner.model.Energy;
        // Multiplies before dividing, because integer division would otherwise round a small
        // percentage down to 0.
        if (percent) v2 = v2 * (hp ? owner.model.MaxHP : owner.model.MaxEnergy) / Fix.IR;
        return true;
    }
}
