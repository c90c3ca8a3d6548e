namespace Game;

/// <summary>The grass: who hides in it, and which tufts shake, lie flat or grow again.</summary>
public sealed partial class GrassManager
{
    public void Init() { }
    public void Destroy() { }
    public void Simulate() { }
}
