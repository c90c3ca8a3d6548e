namespace Game;

/// <summary>Base class for the views of items.</summary>
public abstract class ItemView : WorldObjectView
{
    // Even if the item can no longer move, the view must still follow it to its final position.
    public override bool enableUpdateMove() => model.EnableMove || model.nextCoord != model.coord;

    // Does nothing, because the view is pooled and reused.
    public override void Destroy() { }
}
