namespace Game;

/// <summary>Keeps the states that effects put on roles.</summary>
public sealed class EffectStateManager
{
    public void Init() { }
}
