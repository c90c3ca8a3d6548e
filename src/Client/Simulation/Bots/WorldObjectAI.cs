namespace Game;

/// <summary>A brain that steers its object.</summary>
public abstract class WorldObjectAI
{
    public abstract void Simulate();
}
