using System;
using System.Globalization;
using System.Linq;
using Zorva.Engine;

namespace Game;

// Explains errors in formulas.
public sealed partial class ConfigCheck
{
    /// <summary>Explains why a part of a formula is neither an integer, nor a parameter, nor a function call.</summary>
    internal static string ExplainTerm(string term)
    {
        if (term.Contains('.') && double.TryParse(term, NumberStyles.Float, CultureInfo.InvariantCulture, out _))
            return $"{term} isn't an integer: use div for fractions: div(max_hp, 10) is a tenth of max_hp";

        string name = term.Split('(')[0].TrimEnd();
        bool isName = name != "" && name.All(static letter => char.IsLetterOrDigit(letter) || letter is '_' or '.');
        if (!isName) return $"can't calculate \"{term}\": {ExpressionParser.Hint}";
        if (name != term) return $"unknown function \"{name}\": there are only {string.Join(", ", ExpressionParser.Functions)}";

        string[] names = ExpressionManager.s_aExpressionParamNames;
        // Shortened names differ too much for NearestName: "hold" instead of "holdtime", or "hp" instead of "current_hp".
        string? whole = Array.Find(names, known => $"_{known}".Contains("_" + name, StringComparison.OrdinalIgnoreCase));
        string offer = whole == null ? NearestName.Offer(name, names) : $": did you mean \"{whole}\"?";
        return $"unknown name \"{name}\"{(offer == "" ? $": there are only {string.Join(", ", names)}" : offer)}";
    }
}
