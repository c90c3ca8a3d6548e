/*
 * Turns JSON text into objects and back for scripts. Decode descends recursively: ParseValue peeks
 * at the next token with LookAhead, then calls a parser that consumes that token itself and moves
 * the shared index forward. A failure sets success to false, and the levels above return null at
 * once. Encode recurses through SerializeValue, which appends to one StringBuilder; a false result
 * travels up and the partial text is dropped. Both directions count nesting against the same
 * limit.
 */
using System;
using System.Collections;
using System.Globalization;
using System.Text;
using QVEngine;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// JSON for scripts. The parser is lenient: commas may be missing or repeated, and anything after the first value is
/// ignored.
/// </summary>
public static class JsonUtil
{
    /// <summary>
    /// Only the starting size in characters; the builder grows beyond it when needed.
    /// </summary>
    private const int BUILDER_CAPACITY = 2000;
    /// <summary>Maximum nesting depth, so that untrusted JSON can't overflow the stack.</summary>
    private const int MaxDepth = 500;

    /// <summary>
    /// None stands for the end of the text as well as for a character that starts no token, so the
    /// parsers treat it as an error.
    /// </summary>
    private enum Token { None, CurlyOpen, CurlyClose, SquaredOpen, SquaredClose, Colon, Comma, String, Number, True, False, Null }

    /// <summary>
    /// Parses JSON. Objects become an <see cref="ObjectDictionary"/>, arrays an <see cref="ObjectList"/>, and numbers a double.
    /// </summary>
    /// <param name="success">False if the JSON is invalid. Scripts receive it as a second return value.</param>
    public static object? Decode(string? json, out bool success)
    {
        success = true;
        // A null string counts as valid and gives null, while an empty string contains no token
        // and fails.
        if (json == null) return null;
        int index = 0;
        return ParseValue(json, ref index, 0, ref success);
    }

    /// <summary>Converts a value to JSON. Returns null if the value, or one nested in it, can't be represented in JSON.</summary>
    public static string? Encode(object? json)
    {
        var text = new StringBuilder(BUILDER_CAPACITY);
        return SerializeValue(json, text, 0) ? text.ToString() : null;
    }

    /// <summary>
    /// The token is only peeked at here, since each parser reads its opening bracket, quote or
    /// first digit again. Depth counts the enclosing containers: 500 nested brackets are accepted,
    /// but at the 501st depth is 500, the guard fails and the default case reports an error.
    /// </summary>
    private static object? ParseValue(string json, ref int index, int depth, ref bool success)
    {
        switch (LookAhead(json, index))
        {
            case Token.CurlyOpen when depth < MaxDepth: return ParseObject(json, ref index, depth + 1, ref success);
            case Token.SquaredOpen when depth < MaxDepth: return ParseArray(json, ref index, depth + 1, ref success);
            case Token.String: return ParseString(json, ref index, ref success);
            case Token.Number: return ParseNumber(json, ref index, ref success);
            case Token.True: NextToken(json, ref index); return true;
            case Token.False: NextToken(json, ref index); return false;
            case Token.Null: NextToken(json, ref index); return null;
            default: success = false; return null;
        }
    }

    /// <summary>
    /// Commas are skipped wherever a name could start, so {,"a":1 "b":2,} gives two members. The
    /// end of the text arrives as None, which fails and so ends the loop.
    /// </summary>
    private static ObjectDictionary? ParseObject(string json, ref int index, int depth, ref bool success)
    {
        var members = new ObjectDictionary();
        NextToken(json, ref index);
        while (true)
        {
            switch (LookAhead(json, index))
            {
                case Token.CurlyClose: NextToken(json, ref index); return members;
                case Token.Comma: NextToken(json, ref index); continue;
                case Token.String: break;
                default: success = false; return null;
            }

            string? name = ParseString(json, ref index, ref success);
            // A failed name skips the colon check, and the value is only parsed while success
            // still holds, so nothing is read after an error.
            if (name == null || NextToken(json, ref index) != Token.Colon) success = false;
            object? value = success ? ParseValue(json, ref index, depth, ref success) : null;
            if (!success) return null;
            members[name!] = value;
        }
    }

    /// <summary>
    /// Whatever is neither a comma nor the closing bracket goes to ParseValue. So [1 2,,3] gives
    /// three items, and an unclosed array fails there at the end of the text.
    /// </summary>
    private static ObjectList? ParseArray(string json, ref int index, int depth, ref bool success)
    {
        var items = new ObjectList();
        NextToken(json, ref index);
        while (true)
        {
            switch (LookAhead(json, index))
            {
                case Token.SquaredClose: NextToken(json, ref index); return items;
                case Token.Comma: NextToken(json, ref index); continue;
            }

            object? value = ParseValue(json, ref index, depth, ref success);
            // Tests success rather than the value, because null is a valid item.
            if (!success) return null;
            items.Add(value);
        }
    }

    private static string? ParseString(string json, ref int index, ref bool success)
    {
        NextToken(json, ref index);
        var text = new StringBuilder();
        while (index < json.Length)
        {
            char c = json[index++];
            if (c == '"') return text.ToString();
            if (c != '\\')
            {
                text.Append(c);
                continue;
            }
            // A backslash at the very end has nothing to escape, so the string is unterminated.
            if (index == json.Length) break;

            char escape = json[index++];
            if (escape == 'u')
            {
                // The length is tested first because AsSpan throws beyond the end. A character
                // that needs a surrogate pair is written as two escapes, whose halves are appended
                // one after the other.
                if (index + 4 > json.Length || !ushort.TryParse(json.AsSpan(index, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out ushort code)) break;
                text.Append((char)code);
                index += 4;
            }
            else
            {
                // Drops unknown escape sequences such as \q completely.
                int known = "\"\\/bfnrt".IndexOf(escape);
                // Both strings have the same order, so the position of the letter selects its
                // character: n is at 5, where the second string has the line feed.
                if (known >= 0) text.Append("\"\\/\b\f\n\r\t"[known]);
            }
        }
        success = false;
        return null;
    }

    /// <summary>
    /// Collects the whole run of characters that can occur in a number and lets TryParse judge it:
    /// -1.5e3 gives -1500, while 1-2 is taken as one run and fails.
    /// </summary>
    private static object? ParseNumber(string json, ref int index, ref bool success)
    {
        // LookAhead moved only its own copy of the index, so the whitespace before the number is
        // still ahead.
        EatWhitespace(json, ref index);
        int start = index;
        while (index < json.Length && "0123456789+-.eE".Contains(json[index])) index++;

        const NumberStyles Style = NumberStyles.AllowLeadingSign | NumberStyles.AllowTrailingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;
        if (double.TryParse(json.AsSpan(start, index - start), Style, CultureInfo.InvariantCulture, out double number)) return number;
        success = false;
        return null;
    }

    /// <summary>
    /// Takes the index by value, so NextToken advances this copy and the caller's position stays.
    /// </summary>
    private static Token LookAhead(string json, int index) => NextToken(json, ref index);

    /// <summary>
    /// Consumes one token. For a string or number that is just the opening quote or the first
    /// character; ParseString and ParseNumber read the rest. On None, the index stays at the
    /// character that doesn't fit.
    /// </summary>
    private static Token NextToken(string json, ref int index)
    {
        EatWhitespace(json, ref index);
        if (index == json.Length) return Token.None;
        switch (json[index++])
        {
            case '{': return Token.CurlyOpen;
            case '}': return Token.CurlyClose;
            case '[': return Token.SquaredOpen;
            case ']': return Token.SquaredClose;
            case ':': return Token.Colon;
            case ',': return Token.Comma;
            case '"': return Token.String;
            case '-' or (>= '0' and <= '9'): return Token.Number;
        }

        // Steps back onto the character that the switch has read, so that words are compared from
        // their first letter.
        index--;
        if (EatWord(json, ref index, "false")) return Token.False;
        if (EatWord(json, ref index, "true")) return Token.True;
        if (EatWord(json, ref index, "null")) return Token.Null;
        return Token.None;
    }

    /// <summary>
    /// Moves the index only on a match. The comparison is case-sensitive and ignores what follows,
    /// so nullx reads as null and leaves the x.
    /// </summary>
    private static bool EatWord(string json, ref int index, string word)
    {
        if (!json.AsSpan(index).StartsWith(word)) return false;
        index += word.Length;
        return true;
    }

    private static void EatWhitespace(string json, ref int index)
    {
        while (index < json.Length && json[index] is ' ' or '\t' or '\n' or '\r') index++;
    }

    private static bool SerializeValue(object? value, StringBuilder text, int depth)
    {
        switch (value)
        {
            case string s: SerializeString(s, text); return true;
            // The limit also stops a collection that contains itself: it fails at depth 500
            // instead of recursing forever.
            case IDictionary map: return depth < MaxDepth && SerializeObject(map, text, depth + 1);
            case IList list: return depth < MaxDepth && SerializeArray(list, text, depth + 1);
            // Passes depth on unchanged, because the collection made from the table is counted
            // when it is serialized in turn.
            case LuaTable table: return depth < MaxDepth && SerializeValue(ToCollection(table), text, depth);
            case null: text.Append("null"); return true;
            // Must come before ValueType, which also matches bool and would write true as 1.
            case bool b: text.Append(b ? "true" : "false"); return true;
            // Integers and enums go through double as well. G15 keeps 15 significant digits, so
            // 0.1 + 0.2 is written as 0.3 and longer integers are rounded.
            case ValueType number: text.Append(Convert.ToDouble(number, CultureInfo.InvariantCulture).ToString("G15", CultureInfo.InvariantCulture)); return true;
            default: return false;
        }
    }

    /// <summary>Converts a Lua table whose keys are 1 to n into a list. Any other table, even an empty one, becomes a dictionary.</summary>
    private static object ToCollection(LuaTable table)
    {
        var members = new ObjectDictionary();
        foreach ((object key, object? value) in table) members[Convert.ToString(key, CultureInfo.InvariantCulture)!] = value;
        // For {10, 20} both counts are 2, so it becomes a list. {10, 20, x = 5} has three members
        // but length 2, so it stays a dictionary with the keys "1", "2" and "x".
        if (members.Count == 0 || members.Count != table.Length) return members;
        var items = new ObjectList();
        // Reads by index, because traversing a Lua table guarantees no order.
        for (int i = 1; i <= members.Count; i++) items.Add(table[i]);
        return items;
    }

    /// <summary>
    /// Depth already includes this object, so it is passed on to the members as it is.
    /// </summary>
    private static bool SerializeObject(IDictionary map, StringBuilder text, int depth)
    {
        text.Append('{');
        // Empty before the first member, so that commas only appear between members.
        string separator = "";
        foreach (DictionaryEntry member in map)
        {
            text.Append(separator);
            separator = ", ";
            SerializeString(Convert.ToString(member.Key, CultureInfo.InvariantCulture)!, text);
            text.Append(':');
            if (!SerializeValue(member.Value, text, depth)) return false;
        }
        text.Append('}');
        return true;
    }

    private static bool SerializeArray(IList list, StringBuilder text, int depth)
    {
        text.Append('[');
        string separator = "";
        foreach (object? item in list)
        {
            text.Append(separator);
            separator = ", ";
            if (!SerializeValue(item, text, depth)) return false;
        }
        text.Append(']');
        return true;
    }

    private static void SerializeString(string value, StringBuilder text)
    {
        text.Append('"');
        foreach (char c in value)
        {
            // The two lists must keep the same order: the line feed is at 4 in the first, and n is
            // at 4 in the second.
            int known = "\"\\\b\f\n\r\t".IndexOf(c);
            if (known >= 0) text.Append('\\').Append("\"\\bfnrt"[known]);
            else if (c is >= ' ' and <= '~') text.Append(c);
            else text.Append("\\u").Append(((int)c).ToString("x4"));
        }
        text.Append('"');
    }
}
