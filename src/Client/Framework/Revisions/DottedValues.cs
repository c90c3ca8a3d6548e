using System;
using System.Collections.Concurrent;
using System.Globalization;

namespace QVEngine;

/// <summary>
/// Values that are written as whole numbers with points between them. One text always gives the same object, and two
/// values are equal only when they are the same object.
/// </summary>
/// <param name="count">How many numbers.</param>
internal sealed class DottedValues<T>(int count, Func<int[], T> create) where T : class
{
    // Index files are parsed on worker threads too.
    private readonly ConcurrentDictionary<string, T> _known = new();

    /// <summary>None for a text that isn't right.</summary>
    public T? Read(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        if (_known.TryGetValue(text, out T? known)) return known;
        return Parse(text, out int[] numbers) ? _known.GetOrAdd(text, create(numbers)) : null;
    }

    public bool Parse(string? text, out int[] numbers)
    {
        numbers = new int[count];
        string[] parts = text?.Split('.') ?? [];
        bool parsed = parts.Length == count;
        for (int i = 0; i < count && parts.Length == count; i++)
            parsed &= int.TryParse(parts[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out numbers[i]) && numbers[i] >= 0;
        return parsed;
    }
}
