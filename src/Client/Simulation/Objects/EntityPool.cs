using System.Collections.Generic;

namespace Game;

/// <summary>
/// Base class for pools of reusable objects, such as bullets. Keeps separate lists for each type of object (TKind), and reuses objects in
/// the order in which they were returned.
/// </summary>
public abstract class EntityPool<TKind, TCategory, T> where TKind : notnull
{
    public readonly Dictionary<TKind, List<T>> mapActives = [];
    public readonly Dictionary<TKind, List<T>> mapFrees = [];

    /// <summary>Creates the lists for a type of object, and fills the list of free objects with <paramref name="count"/> new ones.</summary>
    protected void Fill(TKind kind, TCategory category, int count)
    {
        mapActives[kind] = [];
        List<T> frees = mapFrees[kind] = [];
        for (int i = 0; i < count; i++) frees.Add(create(category));
    }

    protected T Take(TKind kind, TCategory category)
    {
        List<T> frees = mapFrees[kind];
        int first = 0;
        while (first < frees.Count && !IsAvailable(frees[first])) first++;
        if (first == frees.Count) frees.Add(create(category));
        T taken = frees[first];
        Use(kind, taken);
        return taken;
    }

    /// <summary>Takes a specific object from the pool. Does nothing if it is already in use.</summary>
    protected void Use(TKind kind, T one)
    {
        if (!mapFrees[kind].Remove(one)) return;
        mapActives[kind].Add(one);
        Show(one, true);
    }

    /// <summary>Returns an object to the pool. Does nothing if the object isn't in use.</summary>
    protected void GiveBack(TKind kind, T one)
    {
        if (!mapActives.TryGetValue(kind, out List<T>? actives) || !actives.Remove(one)) return;
        mapFrees[kind].Add(one);
        Show(one, false);
    }

    /// <summary>Returns whether <see cref="Take"/> may return a free object. The others can only be taken with <see cref="Use"/>.</summary>
    protected virtual bool IsAvailable(T one) => true;

    protected abstract T create(TCategory category);

    protected abstract void Show(T one, bool shown);

    /// <summary>Enumerates all objects, whether they are in use or free.</summary>
    protected IEnumerable<T> All()
    {
        foreach (Dictionary<TKind, List<T>> part in new[] { mapActives, mapFrees })
        {
            foreach (List<T> kind in part.Values)
            {
                foreach (T one in kind) yield return one;
            }
        }
    }
}
