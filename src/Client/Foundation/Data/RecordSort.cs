using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Sorts records by an integer key. Don't replace the algorithm: the order in which it leaves records with equal keys affects battles,
/// and must be the same on every client. For example, it decides which of two possible next actions a skill tries first.
/// </summary>
public static class RecordSort
{
    public static void ById<T>(List<T> list) where T : BaseData => By(list, static record => record.id);

    public static void By<T>(List<T> list, Func<T, int> key) => Sort(list, key, 0, list.Count - 1);

    private static void Sort<T>(List<T> list, Func<T, int> key, int lo, int hi)
    {
        if (lo >= hi) return;
        int pivot = key(list[lo + (hi - lo) / 2]);
        int i = lo, j = hi;
        while (true)
        {
            while (i < hi && key(list[i]) < pivot) i++;
            while (j > lo && pivot < key(list[j])) j--;
            if (i > j) break;
            (list[i], list[j]) = (list[j], list[i]);
            i++;
            j--;
        }
        if (lo < j) Sort(list, key, lo, j);
        if (i < hi) Sort(list, key, i, hi);
    }
}
