using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Linq;
using System.Text;
using System.Text.RegularExpressions;

namespace Game;

public static class StringExtensions
{
    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? value) => string.IsNullOrEmpty(value);

    public static bool IsNotNullOrEmpty([NotNullWhen(true)] this string? s) => !string.IsNullOrEmpty(s);

    public static bool IsNullOrWhiteSpace([NotNullWhen(false)] this string? value) => string.IsNullOrWhiteSpace(value);

    public static bool IsNotNullOrWhiteSpace([NotNullWhen(true)] this string? s) => !string.IsNullOrWhiteSpace(s);

    public static string DefaultIfEmpty(this string? s) => s.DefaultIfEmpty("");

    public static string DefaultIfEmpty(this string? s, string defaultValue) => s.IsNullOrEmpty() ? defaultValue : s;

    public static string DefaultIfWhiteSpace(this string? s) => s.DefaultIfWhiteSpace("");

    public static string DefaultIfWhiteSpace(this string? s, string defaultValue) => s.IsNullOrWhiteSpace() ? defaultValue : s;

    public static string AddFront(this string s, string value) => value + s;

    /// <summary>Returns whether the string contains <paramref name="value"/>, ignoring case and character width.</summary>
    public static bool CompareIgnoreWidthAndCase(this string s, string value) =>
        CultureInfo.CurrentCulture.CompareInfo.IndexOf(s, value, CompareOptions.IgnoreCase | CompareOptions.IgnoreWidth) >= 0;

    public static bool IncludeAny(this string str, params string[] list) => list.Any(text => str.Contains(text, StringComparison.Ordinal));

    public static string ConcatWith<T>(this IEnumerable<T> s, string separator) => string.Join(separator, s);

    public static string ConcatWith<T>(this IEnumerable<T> s, string separator, string? format, IFormatProvider? provider) where T : IFormattable =>
        string.Join(separator, s.Select(element => element.ToString(format, provider)));

    public static string FormatWith(this string format, params object?[] args) => string.Format(format, args);

    public static string Repeat(this string s, int repeatCount) => new StringBuilder().Insert(0, s, Math.Max(repeatCount, 0)).ToString();

    /// <summary>
    /// Returns the string unchanged if it fits into <paramref name="maxLength"/> characters together with the suffix. Otherwise, shortens
    /// it and appends the suffix, for example "...".
    /// </summary>
    public static string Limit(this string s, int maxLength, string? suffix)
    {
        maxLength -= suffix?.Length ?? 0;
        return maxLength >= s.Length ? s : s[..maxLength].Trim() + suffix;
    }

    public static string ReplaceEmpty(this string s, string oldValue) => s.Replace(oldValue, "", StringComparison.Ordinal);

    public static string ReplaceIfNotNullOrEmpty(this string s, string oldValue, string? newValue) =>
        newValue.IsNullOrEmpty() ? s : s.Replace(oldValue, newValue, StringComparison.Ordinal);

    public static string ReplaceIfNotNullOrWhiteSpace(this string s, string oldValue, string? newValue) =>
        newValue.IsNullOrWhiteSpace() ? s : s.Replace(oldValue, newValue, StringComparison.Ordinal);

    public static bool IsMatch(this string str, string pattern) => Regex.IsMatch(str, pattern);

    public static Match Match(this string str, string pattern) => Regex.Match(str, pattern);

    public static MatchCollection Matches(this string str, string pattern) => Regex.Matches(str, pattern);

    public static string ReplaceRegex(this string str, string pattern, string replacement) => Regex.Replace(str, pattern, replacement);

    /// <summary>Returns the string's display width: wide characters, such as Chinese ones, count as 2, and all others as 1.</summary>
    public static int GetByteCount(this string s) => s.Sum(StringUtil.ByteWidth);

    /// <summary>
    /// Returns the longest prefix whose display width is at most <paramref name="byteCount"/>. Wide characters count as 2.
    /// </summary>
    public static string SubstringInByte(this string s, int byteCount)
    {
        int length = 0;
        while (length < s.Length && (byteCount -= StringUtil.ByteWidth(s[length])) >= 0) length++;
        return s[..length];
    }

    public static string SafeSubstringInByte(this string s, int byteCount) => byteCount < s.GetByteCount() ? s.SubstringInByte(byteCount) : s;

    /// <summary>Converts snake case to upper camel case. For example, role_skill_id becomes RoleSkillId.</summary>
    [return: NotNullIfNotNull(nameof(s))]
    public static string? SnakeToUpperCamel(this string? s) =>
        s == null ? null : string.Concat(s.Split('_', StringSplitOptions.RemoveEmptyEntries).Select(piece => char.ToUpperInvariant(piece[0]) + piece[1..]));

    /// <summary>Converts snake case to lower camel case. For example, role_skill_id becomes roleSkillId.</summary>
    [return: NotNullIfNotNull(nameof(s))]
    public static string? SnakeToLowerCamel(this string? s)
    {
        string? camel = s.SnakeToUpperCamel();
        return camel.IsNullOrEmpty() ? camel : char.ToLowerInvariant(camel[0]) + camel[1..];
    }

    public static string[] Split(this string s, string[] separator) => s.Split(separator, StringSplitOptions.None);

    public static string[] Split(this string s, char separator) => s.Split(separator, StringSplitOptions.None);

    public static string[] Split(this string s, string separator) => s.Split(separator, StringSplitOptions.None);

    public static string[] Split(this string s, char separator, StringSplitOptions options) => s.Split(separator, options);

    public static string[] Split(this string s, string separator, StringSplitOptions options) => s.Split(separator, options);

    public static string ToMacPath(this string s) => s.Replace('\\', '/');

    public static string ToWindowsPath(this string s) => s.Replace('/', '\\');

    public static string ToTitleCase(this string s)
    {
        // Convert to lower case first, because TextInfo.ToTitleCase treats words in capitals as abbreviations and doesn't change them.
        TextInfo rules = CultureInfo.CurrentCulture.TextInfo;
        return rules.ToTitleCase(rules.ToLower(s));
    }

    /// <param name="trimChars">The characters to remove. Each string must consist of exactly one character.</param>
    public static string Trim(this string s, params string[] trimChars) => s.Trim(Array.ConvertAll(trimChars, char.Parse));

    public static string TrimStart(this string s, params string[] trimChars) => s.TrimStart(Array.ConvertAll(trimChars, char.Parse));

    public static string TrimEnd(this string s, params string[] trimChars) => s.TrimEnd(Array.ConvertAll(trimChars, char.Parse));
}
