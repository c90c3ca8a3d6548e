namespace Game;

/// <summary>Base class for the views of items. Items rarely move.</summary>
public abstract class ItemView : WorldObjectView
{
    // Also update the position while the item is moving to its final height.
    public override bool enableUpdateMove() => model.EnableMove || model.nextCoord != model.coord;

    // Does nothing, because the view is pooled and used again.
    public override void Destroy() { }
}
