namespace Game;

/// <summary>Shows an item, which moves only for moments: then it lies where it is.</summary>
public abstract class ItemView : WorldObjectView
{
    private bool _moves;

    /// <summary>It hasn't been drawn where it came to rest, however many frames lie between two pictures.</summary>
    private bool _isDue;

    public override void Simulate()
    {
        // It also rises or sinks to its resting height, which nothing stops.
        bool moves = model.EnableMove || model.nextCoord != model.coord;
        _isDue |= moves || _moves;
        _moves = moves;
        base.Simulate();
    }

    public override void Render(float dt)
    {
        base.Render(dt);
        _isDue &= _moves || Ratio < 1;
    }

    public override bool enableUpdateMove() => model.EnableMove || _isDue;

    // Their pools keep the pictures.
    public override void Destroy() { }
}
