namespace Game;

/// <summary>Something that a role can catch.</summary>
public partial class Tool : WorldObject
{
    public Tool() => Type = WorldObjectType.Tool;
}
