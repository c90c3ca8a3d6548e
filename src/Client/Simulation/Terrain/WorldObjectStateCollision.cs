namespace Game;

/// <summary>Being on a piece of ground of some kind.</summary>
public class WorldObjectStateCollision : WorldObjectState
{
    public CollideConfig_Fix? body;

    public WorldObjectStateCollision() { }

    public WorldObjectStateCollision(CollideConfig_Fix body) => this.body = body;

    public override void Reset() => body = null;
}
