using System.Text;

namespace Game;

/// <summary>The objects of one kind in a battle. Each step goes from the last to the first, while objects come and go.</summary>
public class WorldObjectManager<T> : BaseDataManager<T> where T : WorldObject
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

    public virtual void Destroy()
    {
        foreach (T obj in walk.Backward(list)) obj.Destroy();
        Clear();
    }

    public virtual void AfterReconnect() { }

    public virtual void BeforeSimulate()
    {
        foreach (T obj in walk.Backward(list)) obj.BeforeSimulate();
    }

    public virtual void Simulate()
    {
        foreach (T obj in walk.Backward(list)) obj.Simulate();
    }

#pragma warning disable RS0030 // A picture's time.
    public virtual void Render(float dt)
    {
        foreach (T obj in walk.Backward(list)) obj.Render(dt);
    }
#pragma warning restore RS0030

    /// <summary>Appends what the hash of each is made of, as text.</summary>
    public virtual StringBuilder GetHashString(StringBuilder sb)
    {
        foreach (T obj in list) obj.GetHashString(sb);
        return sb;
    }
}
