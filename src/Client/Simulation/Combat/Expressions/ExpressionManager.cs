using System;
using System.Collections.Generic;
using System.Linq;
using QVEngine.LuaType;

namespace Game;

/// <summary>Computes the formulas of the tables from what happens in the battle.</summary>
public static class ExpressionManager
{
    /// <summary>What the names in a formula stand for. What isn't there counts as 0.</summary>
    private static readonly Dictionary<string, Func<ObjectDictionary, int>> s_variables = new()
    {
        ["current_dp"] = cxt => Number(cxt, EventKey.RoleDamageHP),
        ["current_spd"] = cxt => Number(cxt, EventKey.RoleStarPowerDrop),
        ["target_number"] = cxt => Number(cxt, EventKey.RoleTargetCount),
        ["holdtime"] = cxt => Number(cxt, EventKey.SkillHoldTime),
        ["is_back"] = cxt => cxt.GetValue(EventKey.SkillHitIsBack) is true ? 1 : 0,

        // What the caster and the target give. Battles have no roles yet.
        ["current_hp"] = _ => 0,
        ["max_hp"] = _ => 0,
        ["target_distance"] = _ => 0,
        ["target_bullet_distance"] = _ => 0,
        ["skill1_effect_bonus"] = _ => 0,
        ["skill2_effect_bonus"] = _ => 0,
        ["skill3_effect_bonus"] = _ => 0,
    };

    // Of the formula being computed; emptied for each, or a value left by a client's own view would reach the simulation.
    private static readonly Dictionary<string, int> s_mapValues = [];

    /// <summary>-1 without a formula.</summary>
    public static int DoExpression(ExpressionNode? nodeRoot, ObjectDictionary cxt)
    {
        if (nodeRoot == null) return -1;
        s_mapValues.Clear();
        FindValues(nodeRoot, cxt);
        return nodeRoot.Caculate(s_mapValues);
    }

    /// <summary>For aiming, before there is a context.</summary>
    public static int DoExpression_HoldTime(ExpressionNode? nodeRoot, int holdTime)
    {
        s_mapValues.Clear();
        s_mapValues["holdtime"] = holdTime;
        return nodeRoot?.Caculate(s_mapValues) ?? -1;
    }

    public static int DoExpression_StarDrop(ExpressionNode? nodeRoot, int spDrop)
    {
        s_mapValues.Clear();
        s_mapValues["current_spd"] = spDrop;
        return nodeRoot?.Caculate(s_mapValues) ?? -1;
    }

    public static int DoExpression_StarDropPro(ExpressionNode? nodeRoot, int Dp, int maxHp)
    {
        s_mapValues.Clear();
        s_mapValues["current_dp"] = Dp;
        s_mapValues["max_hp"] = maxHp;
        return nodeRoot?.Caculate(s_mapValues) ?? -1;
    }

    /// <summary>The names in a formula that stand for nothing.</summary>
    public static IEnumerable<string> FindUnknown(ExpressionNode node)
    {
        if (node.Variable != "" && !s_variables.ContainsKey(node.Variable)) yield return node.Variable;
        foreach (string name in node.Arguments.SelectMany(FindUnknown)) yield return name;
    }

    private static void FindValues(ExpressionNode node, ObjectDictionary cxt)
    {
        string name = node.Variable;
        if (name != "" && !s_mapValues.ContainsKey(name))
        {
            if (s_variables.TryGetValue(name, out Func<ObjectDictionary, int>? value)) s_mapValues[name] = value(cxt);
            else
            {
                s_mapValues[name] = 0;
                GameUtil.LogError("ExpressionManager.DoExpression: Can not find expression key action: " + name, GameUtil.CHANNEL_SKILL, true);
            }
        }
        foreach (ExpressionNode argument in node.Arguments) FindValues(argument, cxt);
    }

    private static int Number(ObjectDictionary cxt, string key) => cxt.GetValue(key) is int number ? number : 0;
}
