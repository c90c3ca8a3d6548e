namespace Game;

/// <summary>Starts skills when the events that they wait for happen.</summary>
public sealed class TriggerManager
{
    public void Init() { }
}
