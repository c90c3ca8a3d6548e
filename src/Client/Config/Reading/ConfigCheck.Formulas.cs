using System;
using System.Globalization;
using System.Linq;
using Zorva.Engine;

namespace Game;

// Explains errors in formulas.
public sealed partial class ConfigCheck
{
    private static readonly string[] s_parameters = ExpressionManager.s_aExpressionParamNames;

    /// <summary>Explains why a part of a formula can't be calculated.</summary>
    internal static string ExplainTerm(string term)
    {
        if (term.Contains('.') && double.TryParse(term, NumberStyles.Float, CultureInfo.InvariantCulture, out _))
            return $"{term} isn't an integer: use div for fractions: div(max_hp, 10) is a tenth of max_hp";

        int open = term.IndexOf('(');
        string name = open < 0 ? term : term[..open].TrimEnd();
        if (name == "" || name.AsSpan().ContainsAny("+-*/%^")) return $"can't calculate \"{term}\": {ExpressionParser.Hint}";

        string[] words = name.Split(' ');
        bool hasFunction = ExpressionParser.Functions.Contains(words[0]);
        if (!hasFunction && words.Length > 1 && Array.TrueForAll(words, IsKnown)) return $"a comma is missing in \"{term}\"";
        if (open > 0) return $"unknown function \"{name}\": there are only {string.Join(", ", ExpressionParser.Functions)}";
        string offer = OfferParameter(name);
        return hasFunction && offer == "" ? $"a bracket is missing after \"{words[0]}\"" : $"unknown name \"{name}\"{offer}";
    }

    private static bool IsKnown(string word) => IsNumber(word, out _) || s_parameters.Contains(word) || ExpressionParser.Functions.Contains(word);

    /// <summary>Suggests a parameter with a similar name, or one that contains the name: "holdtime" for "hold", "current_hp" for "hp".</summary>
    private static string OfferParameter(string name)
    {
        string offer = NearestName.Offer(name, s_parameters);
        string? whole = offer == "" ? Array.Find(s_parameters, known => $"_{known}".Contains("_" + name, StringComparison.OrdinalIgnoreCase)) : null;
        return whole == null ? offer : $": did you mean \"{whole}\"?";
    }
}
