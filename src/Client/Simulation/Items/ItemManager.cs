namespace Game;

/// <summary>Base class for managers that contain all of the battle's items of one type.</summary>
public abstract class ItemManager<T> : WorldObjectManager<T> where T : Item
{
    /// <summary>Removes all items. Others can spawn in their places.</summary>
    public override void Destroy()
    {
        foreach (T item in walk.Backward(list)) item.Remove();
    }
}
