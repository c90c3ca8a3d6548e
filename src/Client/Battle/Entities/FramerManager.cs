namespace Game;

/// <summary>The timers of the battle, which count logic frames.</summary>
public sealed partial class FramerManager
{
    public void Init() { }
    public void Destroy() { }
    public void Simulate() { }
    public int GetHash() => 0;
}
