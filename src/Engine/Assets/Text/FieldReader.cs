/*
 * Converts the text of content lines to typed values, guided by the type that the target wants.
 * Fill finds the field for each child line and stores what Read returns, while Value converts a
 * single line for a caller that knows the type. Read recurses through itself for nullable types,
 * through List for elements and through Fill for nested records, so these can be combined. Its
 * checks run from special to general types, so their order matters.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Sets the fields of components and data assets to the values in a file. The numbers of a vector are separated by spaces, the elements of
/// a list by commas. A list of records has a line "-" for each record, with its fields below.
/// </summary>
/// <param name="tree">The component's template. Fields can refer to its objects by path. Null for data assets.</param>
internal sealed class FieldReader(AssetFile file, SceneObject? tree = null)
{
    /// <summary>
    /// Fields without a line keep the value they already have in the target. If a key is repeated,
    /// the last line wins.
    /// </summary>
    public void Fill(object target, ContentLine lines)
    {
        FieldTable table = FieldTable.Of(target.GetType());
        foreach (ContentLine line in lines.Below)
        {
            StoredField field = table.Find(line.Key) ?? throw line.Error($"{target.GetType().Name} has no field \"{line.Key}\"{NearestName.Offer(line.Key, table.Fields.Select(field => field.Name))}");
            field.Set(target, Read(line, line.Value, field.Type));
        }
    }

    public T Value<T>(ContentLine line) => (T)Read(line, line.Value, typeof(T))!;

    private object? Read(ContentLine line, string text, Type type)
    {
        // A line takes either a value or lines below it, so lists, records and shapes that are
        // written below must leave the value empty.
        if (text.Length > 0) line.CheckNothingBelow();
        if (Nullable.GetUnderlyingType(type) is { } underlying) return text == "none" ? null : Read(line, text, underlying);
        if (type == typeof(string)) return text.Replace("\\n", "\n");
        if (type == typeof(Color)) return file.Colour(line, text);
        if (type == typeof(Mesh) && text.Length == 0) return new ShapeReader(file).Read(line);
        // Arrays implement IList, so this check has to come before the one for lists, which would
        // split the text at commas.
        if (type == typeof(byte[])) return Convert.FromBase64String(text);
        if (typeof(EngineObject).IsAssignableFrom(type)) return text == "none" ? null : Refer(line, text, type);
        if (typeof(IList).IsAssignableFrom(type)) return List(line, text, type);
        if (type == typeof(Curve)) return new Curve([.. Parts(text).Select(part => Numbers(line, part, 2)).Select(n => new CurveKey(n[0], n[1]))]);
        if (type == typeof(Gradient)) return new Gradient([.. Parts(text).Select(part => Step(line, part))]);
        if (type == typeof(Spread)) return Spread(Numbers(line, text, text.Contains(' ') ? 2 : 1));
        if (type == typeof(Vector2)) return new Vector2(Numbers(line, text, 2));
        if (type == typeof(Vector3)) return new Vector3(Numbers(line, text, 3));
        if (type == typeof(Vector4)) return new Vector4(Numbers(line, text, 4));
        if (type == typeof(Quaternion)) return Rotations.FromEuler(new Vector3(Numbers(line, text, 3)));
        if (type == typeof(Rect)) return Rect(Numbers(line, text, 4));
        if (type == typeof(bool)) return text switch { "yes" => true, "no" => false, _ => throw Wrong(line, text, "yes or no") };
        if (type.IsEnum) return Enum.TryParse(type, text, out object? value) ? value : throw Wrong(line, text, $"one of {string.Join(", ", Enum.GetNames(type))}");
        // Bool is a primitive type too, so it has to be handled earlier: Number can't convert
        // "yes" or "no".
        if (type.IsPrimitive) return Number(line, text, type);
        // The record is kept as an object so that a struct stays in one box, which Fill changes
        // and the caller receives.
        object record = Activator.CreateInstance(type) ?? throw line.Error($"a {type.Name} can't be defined in a file");
        Fill(record, line);
        return record;
    }

    private IList List(ContentLine line, string text, Type type)
    {
        Type itemType = type.GetElementType() ?? type.GetGenericArguments()[0];
        // With lines below, each item's whole value is one element, so "- a, b" is a single
        // string. Otherwise commas split the text: "1, 2" gives two elements, and an empty value
        // gives an empty list.
        List<object?> items = line.Below.Count > 0
            ? [.. line.Below.Select(item => Read(item.Key == "-" ? item : throw item.Error("each item of a list must start with \"-\""), item.Value, itemType))]
            : [.. Parts(text).Select(part => Read(line, part, itemType))];
        if (type.IsArray)
        {
            Array array = Array.CreateInstance(itemType, items.Count);
            for (int i = 0; i < items.Count; i++) array.SetValue(items[i], i);
            return array;
        }
        IList list = (IList)Activator.CreateInstance(type)!;
        foreach (object? item in items) list.Add(item);
        return list;
    }

    /// <summary>Resolves a reference: an asset's name, or the path of an object in the same template.</summary>
    private EngineObject Refer(ContentLine line, string text, Type type)
    {
        // Components are looked up in the template and not loaded as assets. A SceneObject can
        // come from either place, so the ending ".prefab" decides.
        bool isInTree = typeof(Component).IsAssignableFrom(type) || type == typeof(SceneObject) && !text.EndsWith(".prefab", StringComparison.Ordinal);
        if (!isInTree) return file.Load(line, text, type);
        // A dot means the template's root. Without a tree, as for data assets, each reference that
        // gets here ends in this error.
        SceneObject o = (text == "." ? tree : tree?.Child(text)) ?? throw line.Error($"the template has no object \"{text}\"");
        return type == typeof(SceneObject) ? o : o.Get(type) ?? throw line.Error($"\"{text}\" has no {type.Name}");
    }

    /// <summary>Parses a key of a gradient, which consists of a position and a colour.</summary>
    private GradientKey Step(ContentLine line, string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [string time, string colour]
        ? new GradientKey((float)Number(line, time, typeof(float)), file.Colour(line, colour))
        : throw Wrong(line, text, "a number and a colour for each step");

    /// <summary>
    /// A single number serves as both ends: "3" gives 3 and 3, while "1 3" gives 1 and 3.
    /// </summary>
    private static Spread Spread(float[] ends) => new(ends[0], ends[^1]);
    private static Rect Rect(float[] sides) => new(sides[0], sides[1], sides[2], sides[3]);

    private static string[] Parts(string text) => text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    private static float[] Numbers(ContentLine line, string text, int count)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words.Length == count ? Array.ConvertAll(words, word => (float)Number(line, word, typeof(float))) : throw Wrong(line, text, $"{count} numbers");
    }

    /// <summary>
    /// The result is boxed as exactly the given type, which the callers' casts to float rely on.
    /// </summary>
    private static object Number(ContentLine line, string text, Type type)
    {
        try
        {
            // Convert.ChangeType would take a comma for a thousands separator and read "0,5" as 5.
            // This style rejects it, so that MeantAsNumber can suggest 0.5.
            if (type == typeof(float)) return float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            if (type != typeof(float) && type != typeof(double)) throw Wrong(line, text, $"an integer ({type.Name})");
            throw line.MeantAsNumber(text) ?? Wrong(line, text, "a number");
        }
    }

    private static ContentException Wrong(ContentLine line, string text, string expected) => line.Error($"{line.Key} must be {expected}, not \"{text}\"");
}
