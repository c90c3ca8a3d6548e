namespace Game;

/// <summary>Brings things into the arena by the map's schedule.</summary>
public sealed partial class DynamicGenerater
{
    public void Init() { }
    public void Destroy() { }
    public void Simulate() { }
}
