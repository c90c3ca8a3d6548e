namespace Game;

/// <summary>Lowers a new item to the ground. It can be picked up one second after it has landed.</summary>
public sealed class DynamicBornComponent : BaseComponent
{
    /// <summary>How far this component lowers the item in each logic frame, in addition to the item's own movement.</summary>
    private static readonly Fix s_heightY = Fix.Ratio(1, 3);

    /// <summary>Number of logic frames since the item landed.</summary>
    public int frame;

    public DynamicBornComponent(ComponentType type) => (name, cType) = (ComponentManager.GetComponentName(type), type);

    public override void OnAdd()
    {
        owner!.model.EnableCollect = false;
        frame = 0;
    }

    public override void Simulate()
    {
        WorldObjectModel model = owner!.model;
        Fix toY = ((Item)owner).info.toY;
        Fix y = model.nextCoord.y;
        if (y > toY) model.SetNextCoordY(FixMath.Max(y - s_heightY, toY));
        else if (y < toY) model.SetNextCoordY(FixMath.Min(y + s_heightY, toY));

        if (model.coord.y != toY || ++frame < GameConst.logicFramesPerSecond) return;
        model.EnableMove = false;
        owner.RemoveComponent(this);
    }

    public override void OnRemove()
    {
        owner!.model.EnableCollect = true;
        frame = 0;
    }
}
