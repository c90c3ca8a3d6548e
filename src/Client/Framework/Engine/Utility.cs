using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

public static class Utility
{
    /// <summary>
    /// Changes the list's length. New entries have the same value as the last one, or the default value if the list was empty.
    /// </summary>
    public static void Resize<T>(List<T> list, int size) =>
        Resize(list, size, list.Count > 0 ? list[^1] : default!);

    public static void Resize<T>(List<T> list, int size, T defaultValue)
    {
        if (size < list.Count) list.RemoveRange(size, list.Count - size);
        while (list.Count < size) list.Add(defaultValue);
    }

    /// <summary>Sorts a list stably and without allocations. Only for short lists, as the time grows quadratically.</summary>
    public static void StableSort<T>(IList<T> list, Comparison<T> comparison)
    {
        ArgumentNullException.ThrowIfNull(list);
        ArgumentNullException.ThrowIfNull(comparison);
        for (int i = 1; i < list.Count; i++)
        {
            T key = list[i];
            int j = i;
            for (; j > 0 && comparison(list[j - 1], key) > 0; j--) list[j] = list[j - 1];
            list[j] = key;
        }
    }

    /// <summary>Disposes a finished request. Does nothing if the request is still running.</summary>
    public static void DisposeWWW(UrlRequest? request)
    {
        if (request is { IsDone: true }) request.Dispose();
    }
}
