namespace Game;

/// <summary>Base class for the views of items.</summary>
public abstract class ItemView : WorldObjectView
{
    // Items that can't move are still updated until they have reached their final height.
    public override bool enableUpdateMove() => model.EnableMove || model.nextCoord != model.coord;

    // Does nothing, because the view is pooled and reused.
    public override void Destroy() { }
}
