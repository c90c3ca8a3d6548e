/*
 * Keeps the order of the records in list and finds them by id through dict. Add and Insert ask
 * dict first, so a refused duplicate changes neither.
 */
using System.Collections.Generic;

namespace Game;

/// <summary>Stores records in insertion order and finds them by id. Adding a second record with the same id does nothing.</summary>
public class BaseDataManager<T> where T : BaseData
{
    protected readonly List<T> list = [];
    protected readonly Dictionary<int, T> dict = [];

    public int Count() => list.Count;
    public List<T> All() => list;
    public bool Has(int id) => dict.ContainsKey(id);
    public T? First() => GetByIndex(0);
    public T? Get(int id) => dict.GetValueOrDefault(id);
    public T? GetByIndex(int index) => index >= 0 && index < list.Count ? list[index] : null;

    public virtual void Add(T obj)
    {
        if (dict.TryAdd(obj.id, obj)) list.Add(obj);
    }

    public virtual void Insert(int index, T obj)
    {
        if (dict.ContainsKey(obj.id)) return;
        // Throws if the index is below 0 or above Count. Running it before dict.Add means that a
        // failed call leaves both collections unchanged.
        list.Insert(index, obj);
        dict.Add(obj.id, obj);
    }

    public virtual void Remove(T? obj)
    {
        if (obj != null && dict.Remove(obj.id)) list.Remove(obj);
    }

    public virtual void Clear()
    {
        dict.Clear();
        list.Clear();
    }

    public virtual void Sort() => RecordSort.ById(list);

    public int GetHash()
    {
        // XOR ignores order: 5 ^ 3 and 3 ^ 5 both give 6, so sorting doesn't change the result.
        int hash = 0;
        int count = Count();
        for (int i = 0; i < count; i++) hash ^= GetByIndex(i)!.GetHash();
        return hash;
    }
}
