namespace Game;

/// <summary>Something that flies from a role to whom it hits.</summary>
public partial class Bullet : WorldObject
{
    public Bullet() => Type = WorldObjectType.Bullet;
}
