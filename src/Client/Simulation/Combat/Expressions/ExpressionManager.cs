using System;
using QVEngine.LuaType;

namespace Game;

/// <summary>Evaluates formulas from the config tables. Their parameters, such as a role's HP, are taken from the battle.</summary>
public static class ExpressionManager
{
    /// <summary>The names of the parameters, as used in formulas. Indexed by <see cref="ExpressionParamType"/>.</summary>
    public static readonly string[] s_aExpressionParamNames =
    [
        "current_hp", "max_hp", "current_dp", "current_spd", "target_distance", "target_bullet_distance",
        "target_number", "holdtime", "is_back", "skill1_effect_bonus", "skill2_effect_bonus", "skill3_effect_bonus",
    ];

    /// <summary>Finds a parameter by name. Returns <see cref="ExpressionParamType.Count"/> if it doesn't exist.</summary>
    public static ExpressionParamType FindParam(string name)
    {
        int type = Array.IndexOf(s_aExpressionParamNames, name);
        return type < 0 ? ExpressionParamType.Count : (ExpressionParamType)type;
    }

    /// <summary>Evaluates a formula. Parameters missing from the context are 0. Returns -1 if there is no formula.</summary>
    public static int DoExpression(ExpressionNode? nodeRoot, ObjectDictionary? cxt)
    {
        if (nodeRoot == null) return -1;
        if (nodeRoot.Faults.Count > 0 && GameUtil.IsFirstFault(nodeRoot))
        {
            foreach ((string problem, string? name) in nodeRoot.Faults) GameUtil.LogError("ExpressionManager.DoExpression: " + problem + name, GameUtil.CHANNEL_SKILL, true);
        }

        int[] values = Battle.Current.formulaValues;
        for (int type = 0; type < values.Length; type++)
            values[type] = (nodeRoot.Params & 1 << type) == 0 ? 0 : Ask((ExpressionParamType)type, cxt);
        return nodeRoot.Caculate(values);
    }

    // All formulas share one set of parameter values. Each method below only sets one or two of these values. The rest are left over from
    // earlier evaluations, possibly of other formulas.

    /// <summary>
    /// Evaluates a formula with the given hold time, to calculate the aim while the player is holding the button. Then restores the
    /// previous hold time, because only the player's own client calls this, and the simulation must stay the same on all clients.
    /// </summary>
    public static int DoExpression_HoldTime(ExpressionNode? nodeRoot, int holdTime)
    {
        ref int value = ref Battle.Current.formulaValues[(int)ExpressionParamType.Hold_Time];
        int last = value;
        value = holdTime;
        int result = Caculate(nodeRoot);
        value = last;
        return result;
    }

    public static int DoExpression_StarDrop(ExpressionNode? nodeRoot, int spDrop)
    {
        if (nodeRoot == null) return -1;
        Battle.Current.formulaValues[(int)ExpressionParamType.Spd_Current] = spDrop;
        return Caculate(nodeRoot);
    }

    public static int DoExpression_StarDropPro(ExpressionNode? nodeRoot, int Dp, int maxHp)
    {
        if (nodeRoot == null) return -1;
        Battle.Current.formulaValues[(int)ExpressionParamType.Dp_Current] = Dp;
        Battle.Current.formulaValues[(int)ExpressionParamType.Hp_Max] = maxHp;
        return Caculate(nodeRoot);
    }

    private static int Caculate(ExpressionNode? nodeRoot) => nodeRoot?.Caculate(Battle.Current.formulaValues) ?? -1;

    private static int Ask(ExpressionParamType type, ObjectDictionary? cxt)
    {
        switch (type)
        {
            case ExpressionParamType.Dp_Current: return cxt.GetInt(EventKey.RoleDamageHP);
            case ExpressionParamType.Spd_Current: return cxt.GetInt(EventKey.RoleStarPowerDrop);
            case ExpressionParamType.Target_Number: return cxt.GetInt(EventKey.RoleTargetCount);
            case ExpressionParamType.Hold_Time: return cxt.GetInt(EventKey.SkillHoldTime);
            case ExpressionParamType.Is_Back: return cxt.Get<bool>(EventKey.SkillHitIsBack) ? 1 : 0;
            case ExpressionParamType.Target_Distance: return DistanceToTarget(cxt, EventKey.RoleTrigger);
            case ExpressionParamType.Target_Bullet_Distance: return DistanceToTarget(cxt, EventKey.SkillBullet);
        }
        if (cxt.Get<Role>(EventKey.RoleTrigger)?.model is not { } caster) return 0;
        return type switch
        {
            ExpressionParamType.Hp_Current => caster.Hp,
            ExpressionParamType.Hp_Max => caster.MaxHP,
            ExpressionParamType.Attr_Skill1EffectBonus => caster.AttrSkill1EffectBonus,
            ExpressionParamType.Attr_Skill2EffectBonus => caster.AttrSkill2EffectBonus,
            _ => caster.AttrSkill3EffectBonus,
        };
    }

    /// <summary>Returns the distance between an object and the target in hundredths of a unit, or 0 if either is missing.</summary>
    /// <param name="from">The object's key in the context.</param>
    private static int DistanceToTarget(ObjectDictionary? cxt, string from) =>
        cxt.Get<WorldObject>(from) is { } source && cxt.Get<Role>(EventKey.RoleTarget) is { } target
            ? (int)(FixMath.Distance(source.model.coord, target.model.coord) * Fix.R)
            : 0;
}
