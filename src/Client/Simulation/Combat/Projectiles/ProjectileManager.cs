namespace Game;

/// <summary>What the actions of skills have launched and is still under way.</summary>
public sealed partial class ProjectileManager
{
    public void Init() { }
    public void Destroy() { }
    public void Simulate() { }
}
