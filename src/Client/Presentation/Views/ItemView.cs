namespace Game;

/// <summary>Shows an item, which moves only for moments: then it lies where it is.</summary>
public abstract class ItemView : WorldObjectView
{
    // One to draw its last step, and one to see it end there.
    private const int FramesToRest = 2;

    private int _moving;

    public override void Simulate()
    {
        _moving = model.EnableMove ? FramesToRest : _moving - 1;
        base.Simulate();
    }

    public override bool enableUpdateMove() => model.EnableMove || _moving >= 0;

    // Their pools keep the pictures.
    public override void Destroy() { }
}
