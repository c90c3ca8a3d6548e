using System;
using System.Collections.Concurrent;
using System.Globalization;

namespace QVEngine;

/// <summary>
/// Parses strings such as "1.2.3" into objects. Equal strings give the same object, so the objects can be compared by reference.
/// </summary>
/// <param name="count">The number of integers in a string, for example 3 for "1.2.3".</param>
internal sealed class DottedValues<T>(int count, Func<int[], T> create) where T : class
{
    // Concurrent, because index files are also parsed on worker threads.
    private readonly ConcurrentDictionary<string, T> _known = new();

    /// <summary>Parses a string. Returns null if it is malformed.</summary>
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
