using System;
using Zorva.Engine;

namespace Game;

/// <summary>An item that roles can pick up. A picked-up item flies to the role and disappears.</summary>
public abstract class Item : WorldObject
{
    public readonly ItemInfo info;
    public readonly CatchComponent componentCatch = new();

    /// <summary><see cref="Remove"/> as a delegate. Created once, so that picking up an item doesn't allocate.</summary>
    public readonly Action remove;

    /// <summary>The kind of item, as defined in the config tables. Set by the item's pool.</summary>
    public ItemCategory? category;

    protected Item(WorldObjectType type, TagType tag, ItemInfo info)
    {
        this.info = info;
        Type = type;
        AddTag(tag);
        remove = Remove;
    }

    /// <summary>Places the item at the position in <see cref="info"/>.</summary>
    public override void Init(SceneObject? parent)
    {
        ChangePos(info.coord);
        base.Init(parent);
    }

    public void Remove()
    {
        Destroy();
        Leave();
    }

    /// <summary>Removes the item from the battle and returns it to its pool.</summary>
    protected abstract void Leave();

    public override int GetHash() => model.coord.GetHashCodeXZ();
}
