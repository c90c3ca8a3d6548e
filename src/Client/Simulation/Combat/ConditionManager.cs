namespace Game;

/// <summary>Decides whether a skill may start.</summary>
public sealed class ConditionManager
{
    public void Init() { }
}
