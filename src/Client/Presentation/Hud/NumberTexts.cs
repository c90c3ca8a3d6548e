using System.Globalization;

namespace Game;

/// <summary>Caches the strings for small numbers, so that frequently changing numbers in the HUD don't allocate.</summary>
internal static class NumberTexts
{
    private static readonly string?[] s_texts = new string?[2000];

    public static string Of(int number) =>
        number >= 0 && number < s_texts.Length ? s_texts[number] ??= number.ToString(CultureInfo.InvariantCulture) : number.ToString(CultureInfo.InvariantCulture);
}
