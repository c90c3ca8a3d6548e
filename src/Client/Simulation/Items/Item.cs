using System;
using Zorva.Engine;

namespace Game;

/// <summary>Something that lies in the arena until a role takes it. It flies there and is gone.</summary>
public abstract class Item : WorldObject
{
    public readonly ItemInfo info;
    public readonly CatchComponent componentCatch = new();

    /// <summary><see cref="Remove"/>, made once, as every catch hands it over.</summary>
    public readonly Action remove;

    /// <summary>Its kind; nothing before its pool has made it.</summary>
    public ItemCategory? category;

    protected Item(WorldObjectType type, TagType tag, ItemInfo info)
    {
        this.info = info;
        Type = type;
        AddTag(tag);
        remove = Remove;
    }

    /// <summary>Begins to lie where its record says.</summary>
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

    /// <summary>Goes back to its pool.</summary>
    protected abstract void Leave();

    public override int GetHash() => model.coord.GetHashCodeXZ();
}
