/*
 * Lets the static search and loop methods of Array be called on the array itself, and adds
 * overloads that hand an index to a callback.
 */
using System;

namespace Game;

public static class ArrayExtensions
{
    /// <summary>
    /// Returns -1 if nothing matches.
    /// </summary>
    public static int FindIndex<T>(this T[] array, Predicate<T> match) => Array.FindIndex(array, match);

    /// <summary>
    /// The result counts from the start of the array, not from startIndex.
    /// </summary>
    public static int FindIndex<T>(this T[] array, int startIndex, Predicate<T> match) => Array.FindIndex(array, startIndex, match);

    /// <summary>
    /// Checks only count elements from startIndex on. Throws if that range leaves the array.
    /// </summary>
    public static int FindIndex<T>(this T[] array, int startIndex, int count, Predicate<T> match) =>
        Array.FindIndex(array, startIndex, count, match);

    /// <summary>Calls the action with the index of the first match. Does nothing if there is no match.</summary>
    public static void FindIndex<T>(this T[] array, Predicate<T> match, Action<int> act)
    {
        int index = Array.FindIndex(array, match);
        if (index >= 0) act(index);
    }

    public static void ForEach<T>(this T[] array, Action<T> action) => Array.ForEach(array, action);

    /// <summary>
    /// The action receives the element first, then its index.
    /// </summary>
    public static void ForEach<T>(this T[] array, Action<T, int> action)
    {
        for (int i = 0; i < array.Length; i++) action(array[i], i);
    }
}
