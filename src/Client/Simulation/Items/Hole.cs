namespace Game;

/// <summary>An opening in the ground through which roles travel to another one.</summary>
public class Hole : BaseData
{
    public readonly HoleInfo info = new();
}
