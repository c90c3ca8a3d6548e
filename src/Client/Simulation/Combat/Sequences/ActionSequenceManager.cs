namespace Game;

/// <summary>The skills that run.</summary>
public sealed partial class ActionSequenceManager
{
    public void Init() { }
    public void Destroy() { }
    public void Simulate() { }
}
