using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Game;

/// <summary>
/// Parses formulas from the config tables. A formula consists of integers, parameters and function calls, for example
/// <c>max(1, div(current_spd, 5))</c>.
/// </summary>
public static class ExpressionParser
{
    private static readonly string[] s_strOperatorNames = ["const", "sum", "minus", "product", "div", "mod", "min", "max"];

    /// <summary>Tells modders how to write a formula.</summary>
    internal const string Hint = "formulas consist of functions, such as minus(sum(80, product(holdtime, 6)))";

    internal static IEnumerable<string> Functions => s_strOperatorNames.Skip((int)ExpressionOperator.Sum);

    public static string NameOf(ExpressionOperator type) => s_strOperatorNames[(int)type];

    /// <summary>Parses a formula. Returns null for an empty string.</summary>
    /// <exception cref="FormatException">The brackets aren't balanced.</exception>
    public static ExpressionNode? Parse(string? exp) => string.IsNullOrEmpty(exp) ? null : ParseNode(exp.Trim());

    private static ExpressionNode ParseNode(string exp)
    {
        int open = exp.IndexOf('(');
        ExpressionOperator type = open < 0 ? ExpressionOperator.Const : FindOpType(exp[..open].TrimEnd());
        if (type != ExpressionOperator.Const)
        {
            List<string> arguments = SplitArguments(exp, open, out int end);
            ExpressionNode call = new(type, [.. arguments.Select(ParseNode)]);
            if (arguments.Take(MostArguments(type)).Contains("")) call.Warnings.Add($"an argument is missing in \"{exp[..end]}\", so it counts as 0");
            if (ExplainUnused(type, arguments) is { } unused) call.Warnings.Add(unused);
            if (end < exp.Length) call.Warnings.Add($"\"{exp[end..].Trim()}\" after the last bracket is ignored: {Hint}");
            return call;
        }
        bool isNumber = int.TryParse(exp, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number);
        return isNumber || exp == "" ? new(number) : new(exp);
    }

    private static ExpressionOperator FindOpType(string name)
    {
        int type = Array.IndexOf(s_strOperatorNames, name, (int)ExpressionOperator.Sum);
        return type < 0 ? ExpressionOperator.Const : (ExpressionOperator)type;
    }

    private static int MostArguments(ExpressionOperator type) => type switch
    {
        ExpressionOperator.Sum or ExpressionOperator.Product => int.MaxValue,
        ExpressionOperator.Minus => 1,
        _ => 2,
    };

    /// <summary>Explains which arguments a function ignores. Returns null if it uses all of them.</summary>
    private static string? ExplainUnused(ExpressionOperator type, List<string> arguments)
    {
        string name = NameOf(type), unused = string.Join(", ", arguments.Skip(MostArguments(type))).Trim(',', ' ');
        string remedy = type == ExpressionOperator.Minus ? "to subtract, write sum(5, minus(3))" : $"for more than 2 arguments, write {name}({name}(9, 5), 2)";
        return unused == "" ? null : $"{name} ignores \"{unused}\": {remedy}";
    }

    /// <summary>Returns a function's arguments, which are separated by commas.</summary>
    /// <param name="end">Receives the position after the closing bracket.</param>
    private static List<string> SplitArguments(string exp, int open, out int end)
    {
        List<string> arguments = [];
        int depth = 0, start = open + 1;
        for (int i = open; i < exp.Length; i++)
        {
            if (exp[i] == '(') depth++;
            else if (exp[i] == ')') depth--;
            bool ends = depth == 0 || (depth == 1 && exp[i] == ',');
            if (!ends) continue;
            arguments.Add(exp[start..i].Trim());
            start = end = i + 1;
            if (depth == 0) return arguments;
        }
        throw new FormatException($"a closing bracket is missing in \"{exp}\"");
    }
}
