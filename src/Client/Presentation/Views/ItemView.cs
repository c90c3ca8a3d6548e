namespace Game;

/// <summary>The base of views for items, which rarely move.</summary>
public abstract class ItemView : WorldObjectView
{
    // Also update the position while the item is moving to its final height.
    public override bool enableUpdateMove() => model.EnableMove || model.nextCoord != model.coord;

    // Nothing to destroy: the views are pooled.
    public override void Destroy() { }
}
