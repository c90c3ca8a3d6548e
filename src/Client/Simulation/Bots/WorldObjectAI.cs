namespace Game;

/// <summary>Base class for AI controllers.</summary>
public abstract class WorldObjectAI
{
    public void Destroy() { }
    public virtual void Init() { }
    public virtual void Simulate() { }
}
