namespace Game;

/// <summary>Shows an item, which moves only for moments: then it lies where it is.</summary>
public abstract class ItemView : WorldObjectView
{
    // It also rises or sinks to its resting height, which nothing stops.
    public override bool enableUpdateMove() => model.EnableMove || model.nextCoord != model.coord;

    // Their pools keep the pictures.
    public override void Destroy() { }
}
