namespace Game;

/// <summary>Tells the listeners of a message that it happened.</summary>
public sealed class EventManager
{
    public void Init() { }
}
