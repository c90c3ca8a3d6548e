namespace Game;

/// <summary>Base class for managers whose objects can be added and removed while the manager iterates over them.</summary>
public class LiveManager<T> : BaseDataManager<T> where T : BaseData
{
    protected readonly ListWalk walk = new();

    public override void Insert(int index, T obj)
    {
        int before = list.Count;
        base.Insert(index, obj);
        if (list.Count > before) walk.Joined(index);
    }

    public override void Remove(T? obj)
    {
        if (obj == null) return;
        int index = list.IndexOf(obj);
        int before = list.Count;
        base.Remove(obj);
        if (list.Count < before) walk.Left(index);
    }

    public override void Clear()
    {
        base.Clear();
        walk.Emptied();
    }
}
