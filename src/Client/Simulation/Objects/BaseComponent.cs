namespace Game;

public enum ComponentSortType
{
    Common = 0,
    EffectState = 1,
}

public enum ComponentType
{
    Catch = 0,
    FoodBorn = 1,
    FoodDrop = 2,
    StarBorn = 3,
    StarDrop = 4,
    BulletShiftMove = 5,
    BulletCurveMove = 6,
    Count = 7,
}

/// <summary>A piece of behaviour that an object of the world carries for a while. Its name is its key there.</summary>
public class BaseComponent : BaseData
{
    public ComponentSortType sType;
    public ComponentType cType;

    /// <summary>Who carries it; nobody while it isn't attached.</summary>
    public WorldObject? owner;

    public virtual bool CanStack() => false;

    /// <summary>Whether its owner's death takes it away.</summary>
    public virtual bool DieRemove() => true;

    public virtual void OnRemove() { }
    public virtual void OnAdd() { }
    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }

#pragma warning disable RS0030 // A picture's time.
    public void Render(float dt) { }
#pragma warning restore RS0030
}
