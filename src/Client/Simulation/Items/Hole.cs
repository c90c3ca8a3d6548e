namespace Game;

/// <summary>An opening in the ground through which roles travel to another one.</summary>
public partial class Hole : WorldObject
{
    public readonly HoleInfo info = new();

    public Hole() => Type = WorldObjectType.Hole;
}
