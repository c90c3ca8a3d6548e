/*
 * Checks how formulas from the config tables are parsed and calculated. ExpressionParser turns the
 * text into a node, and ExpressionManager evaluates that node with the values of a context, a step
 * that Compute combines for most tests. Missing brackets already fail in the parser, while unknown
 * names are only noticed during evaluation.
 */
using System;
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public class ExpressionTests
{
    /// <summary>
    /// Without a context the formula sees an empty one, in which the battle values count as 0.
    /// </summary>
    private static int Compute(string text, ObjectDictionary? cxt = null) => ExpressionManager.DoExpression(ExpressionParser.Parse(text), cxt ?? []);

    /// <summary>
    /// Division truncates towards zero and the remainder takes the sign of the dividend. A missing
    /// argument counts as 0, so product(2,) is 2 * 0 and max(-1) compares -1 with 0. Dividing by
    /// zero gives 0, and overflow wraps around without an exception.
    /// </summary>
    [Theory]
    [InlineData(" 150 ", 150)]
    [InlineData("sum(1, 2, 3)", 6)]
    [InlineData("sum (1,2)", 3)]
    [InlineData("sum()", 0)]
    [InlineData("sum(1,)", 1)]
    [InlineData("product(2, 3, 4)", 24)]
    [InlineData("product(2,)", 0)]
    [InlineData("div(-7, 2)", -3)]
    [InlineData("mod(-7, 2)", -1)]
    [InlineData("min(4, 4)", 4)]
    [InlineData("sum(max(1,2), min(minus(3), sum(4, 5)))", -1)]
    [InlineData("max(-1)", 0)]
    [InlineData("div(7, 0)", 0)]
    [InlineData("mod(7, 0)", 0)]
    [InlineData("div(-2147483648, -1)", int.MinValue)]
    [InlineData("sum(2147483647, 1)", int.MinValue)]
    public void Formulas_are_calculated_with_integers(string text, int result) => Assert.Equal(result, Compute(text));

    /// <summary>
    /// These functions read a fixed number of arguments, so min(5, 4, 1) compares just 5 and 4.
    /// Text after the last closing bracket is dropped as well.
    /// </summary>
    [Theory]
    [InlineData("minus(5, 3)", -5)]
    [InlineData("div(7, 2, 2)", 3)]
    [InlineData("mod(7, 4, 2)", 3)]
    [InlineData("min(5, 4, 1)", 4)]
    [InlineData("max(1, 5, 9)", 5)]
    [InlineData("sum(1, 2) - 5", 3)]
    public void Additional_arguments_are_ignored_without_a_log_message(string text, int result)
    {
        using LogLines log = new();
        Assert.Equal(result, Compute(text));
        Assert.Empty(log);
    }

    [Theory]
    [InlineData("sum(1, 2")]
    [InlineData("sum(1, max(2, 3)")]
    public void A_formula_with_a_missing_bracket_is_rejected_when_it_is_parsed(string text) =>
        Assert.Throws<FormatException>(() => ExpressionParser.Parse(text));

    [Fact]
    public void An_effect_uses_its_fixed_value_if_its_formula_is_invalid()
    {
        // The log has to be opened before the tables are loaded, because the message appears
        // during loading. The parser's exception doesn't get through to the caller there.
        using var log = new LogLines();
        using var tables = new TestTables("PassiveSkillConfig = { { id = 1, actions = { { id = 1, duration = 3, effects = { { id = 1, type = 0, value = 7, exp_value = 'max(1, 2' } } } } } }");
        var effect = (HpEffectMeta)tables.Load().skillPassiveMetas.Get(1)!.actions[0].effects[0];
        Assert.Equal(7, ConfigMetaUtil.HpEffect_Value(effect, []));
        Assert.Equal(["exp_value: a closing bracket is missing in \"max(1, 2\""], log);
    }

    [Fact]
    public void Formulas_can_use_values_from_the_battle_by_name()
    {
        using var field = new Field();
        Role caster = field.Add(1), target = field.Add(2);
        // The offset (3, 0, 4) gives a distance of exactly 5 units, which formulas see as 500. The
        // bullet, 3.5 units from the target, gives 350.
        target.ChangePos(caster.model.coord + new FixVec3(3, 0, 4));
        (caster.model.Hp, caster.model.AttrSkill2EffectBonus) = (700, 15);
        var bullet = new Bullet { model = new() { coord = target.model.coord + new FixVec3(Fix.Ratio(7, 2), 0, 0) } };
        var cxt = new ObjectDictionary
        {
            [EventKey.RoleTrigger] = caster,
            [EventKey.RoleTarget] = target,
            [EventKey.SkillBullet] = bullet,
            [EventKey.RoleDamageHP] = 30,
            [EventKey.SkillHitIsBack] = true,
            [EventKey.RoleTargetCount] = 3,
        };
        Assert.Equal([700, 1000, 30, 0, 500, 350, 3, 0, 1, 0, 15, 0], ExpressionManager.s_aExpressionParamNames.Select(name => Compute(name, cxt)));
        // 700 + 700 + 30 + 30 + 1, as a true flag counts as 1.
        Assert.Equal(1461, Compute("sum(current_hp, current_hp, current_dp, current_dp, is_back)", cxt));
        Assert.All(ExpressionManager.s_aExpressionParamNames, name => Assert.Equal(0, Compute(name)));
        // An empty formula gives -1, which differs from the 0 of an empty sum().
        Assert.Equal(-1, ExpressionManager.DoExpression(ExpressionParser.Parse(""), cxt));
    }

    [Fact]
    public void An_unknown_name_in_a_formula_counts_as_zero_and_is_logged_only_once()
    {
        using var log = new LogLines();
        ExpressionNode formula = ExpressionParser.Parse("sum(Sum(1,2), 3)")!;
        // Names are case-sensitive, so the whole call Sum(1,2) counts as 0 and 0 + 3 remains. The
        // same node is evaluated three times, as in a battle, but logs one line.
        for (int frame = 0; frame < 3; frame++) Assert.Equal(3, ExpressionManager.DoExpression(formula, []));
        Assert.Equal(["ExpressionManager.DoExpression: Can not find expression key action: Sum(1,2)"], log);
    }

    [Fact]
    public void The_button_hold_time_passed_to_one_formula_does_not_affect_the_next_one()
    {
        using var field = new Field();
        Assert.Equal(0, Compute("holdtime"));
        Assert.Equal(112, ExpressionManager.DoExpression_HoldTime(ExpressionParser.Parse("sum(holdtime, 100)"), 12));
        // The result would be 17 if the hold time of 12 from the line before were still set.
        Assert.Equal(5, ExpressionManager.DoExpression_StarDrop(ExpressionParser.Parse("sum(holdtime, current_spd)"), 5));
        // 60 * 100 / 120 = 50. The product comes first because 60 / 120 would be truncated to 0.
        Assert.Equal(50, ExpressionManager.DoExpression_StarDropPro(ExpressionParser.Parse("div(product(current_dp, 100), max_hp)"), 60, 120));
    }
}
