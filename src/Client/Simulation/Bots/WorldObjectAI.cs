namespace Game;

/// <summary>A mind that steers its object.</summary>
public abstract class WorldObjectAI
{
    public void Destroy() { }
    public virtual void Init() { }
    public virtual void Simulate() { }
}
