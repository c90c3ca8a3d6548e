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

/// <summary>A temporary behaviour of a <see cref="WorldObject"/>, such as a movement or an effect state.</summary>
public class BaseComponent : BaseData
{
    public ComponentSortType sType;
    public ComponentType cType;

    /// <summary>The object to which the component is attached, or null.</summary>
    public WorldObject? owner;

    public virtual bool CanStack() => false;

    /// <summary>Returns whether the component is removed when its owner dies.</summary>
    public virtual bool DieRemove() => true;

    public virtual void OnRemove() { }
    public virtual void OnAdd() { }
    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }

#pragma warning disable RS0030 // Visual only: dt is the duration of a rendered frame.
    public void Render(float dt) { }
#pragma warning restore RS0030
}
