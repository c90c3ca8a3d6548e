/*
 * Checks the formulas that give numbers in battles: ExpressionParser.Parse turns a text into an
 * expression, and ExpressionManager computes it from a context of event values. Malformed texts
 * already fail in the parser, while an unknown name only counts as 0 and leaves a log line. The
 * last test calls several entry points in a row, because none may leave values behind for the
 * next.
 */
using System;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public class ExpressionTests
{
    private static int Compute(string text, ObjectDictionary? cxt = null) => ExpressionManager.DoExpression(ExpressionParser.Parse(text), cxt ?? []);

    /// <summary>
    /// A missing argument counts as 0. max ignores a third argument, so max(1, 5, 9) is 5, and
    /// minus only negates its first one.
    /// </summary>
    [Theory]
    [InlineData(" 150 ", 150)]
    [InlineData("sum(1, 2, 3)", 6)]
    [InlineData("sum (1,2)", 3)]
    [InlineData("sum()", 0)]
    [InlineData("sum(1,)", 1)]
    [InlineData("product(2, 3, 4)", 24)]
    [InlineData("product(2,)", 0)]
    [InlineData("minus(5, 3)", -5)]
    [InlineData("div(-7, 2)", -3)]
    [InlineData("mod(-7, 2)", -1)]
    [InlineData("max(1, 5, 9)", 5)]
    [InlineData("min(4, 4)", 4)]
    [InlineData("sum(max(1,2), min(minus(3), sum(4, 5)))", -1)]
    [InlineData("div(7, 0)", 0)]
    [InlineData("mod(7, 0)", 0)]
    [InlineData("div(-2147483648, -1)", int.MinValue)]
    [InlineData("sum(2147483647, 1)", int.MinValue)]
    public void A_formula_gives_a_whole_number(string text, int result) => Assert.Equal(result, Compute(text));

    [Theory]
    [InlineData("sum(1, 2")]
    [InlineData("sum(1, max(2, 3)")]
    [InlineData("max(1)")]
    public void A_formula_that_cant_be_computed_is_refused_when_it_is_read(string text) =>
        Assert.Throws<FormatException>(() => ExpressionParser.Parse(text));

    [Fact]
    public void Names_stand_for_what_happens_in_the_battle()
    {
        // 30 + 30 + 1 for the true flag + 0 for target_number, which isn't in the context, makes
        // 61.
        var cxt = new ObjectDictionary { [EventKey.RoleDamageHP] = 30, [EventKey.SkillHitIsBack] = true };
        Assert.Equal(61, Compute("sum(current_dp, current_dp, is_back, target_number)", cxt));
        Assert.Equal(-1, ExpressionManager.DoExpression(ExpressionParser.Parse(""), cxt));
    }

    [Fact]
    public void An_unknown_name_is_told_and_counts_as_nothing()
    {
        using var log = new LogLines();
        // Names are case-sensitive, so the whole term "Sum(1,2)" is looked up as one unknown name.
        Assert.Equal(3, Compute("sum(Sum(1,2), 3)"));
        Assert.Equal(["ExpressionManager.DoExpression: Can not find expression key action: Sum(1,2)"], log);
    }

    [Fact]
    public void What_one_client_aims_at_never_reaches_the_next_formula()
    {
        // holdtime is 12 here, but must be 0 again in the next formula: 0 + 5 = 5.
        Assert.Equal(112, ExpressionManager.DoExpression_HoldTime(ExpressionParser.Parse("sum(holdtime, 100)"), 12));
        Assert.Equal(5, ExpressionManager.DoExpression_StarDrop(ExpressionParser.Parse("sum(holdtime, current_spd)"), 5));
        Assert.Equal(50, ExpressionManager.DoExpression_StarDropPro(ExpressionParser.Parse("div(product(current_dp, 100), max_hp)"), 60, 120));
    }
}
