using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Game;

public static class StringUtil
{
    public static string GetFormatNumber(int index, int len) => index.ToString(CultureInfo.InvariantCulture).PadLeft(len, '0');

    /// <summary>
    /// Returns whether a character counts as double-width. All do, except for ASCII, half-width katakana and the private-use characters
    /// that stand for single bytes in Shift-JIS text.
    /// </summary>
    public static bool IsChar2Byte(char c) => c is not (<= '\x80' or >= '\xF8F0' and <= '\xF8F3' or >= '\xFF61' and <= '\xFF9F');

    internal static int ByteWidth(char c) => IsChar2Byte(c) ? 2 : 1;

    public static string Join(string separator, IEnumerable<string?> value) => string.Join(separator, value);

    public static string Join(string separator, IEnumerable<string?> value, int startIndex, int count) =>
        string.Join(separator, value.ToArray(), startIndex, count);

    /// <summary>
    /// Finds the patterns that the texts have in common. Splits the texts at the separator and compares each pair of texts piece by piece.
    /// Pieces that differ become placeholders: btn_1_icon and btn_2_icon give btn_{0}_icon. The pieces are always joined with "_", whatever
    /// the separator is.
    /// </summary>
    public static string[] GetFormattableTexts(string separator, string[] texts)
    {
        List<string> results = [];
        for (int i = 0; i < texts.Length; i++)
        {
            for (int j = i + 1; j < texts.Length; j++)
            {
                int differences = 0;
                IEnumerable<string> pieces = texts[i].Split(separator).Zip(texts[j].Split(separator), (a, b) => a == b ? a : $"{{{differences++}}}");
                results.Add(string.Join('_', pieces));
            }
        }
        return results.Distinct().ToArray();
    }
}
