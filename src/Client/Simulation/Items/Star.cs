namespace Game;

/// <summary>A star that lies in the arena or flies to whoever takes it.</summary>
public partial class Star : WorldObject
{
    public Star() => Type = WorldObjectType.Star;
}
