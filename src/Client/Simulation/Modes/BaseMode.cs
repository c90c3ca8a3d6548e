namespace Game;

/// <summary>What the battle is about.</summary>
public partial class BaseMode
{
    public virtual bool IsTimeUp() => false;
    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }
    public virtual void AfterSimulate() { }
}
