namespace Game;

/// <summary>Throws an item from one place to another.</summary>
public class DynamicDropComponent : BaseComponent
{
    public Role? roleOwner;
    public FixVec3 startCoord;
    public FixVec3 endCoord;
}
