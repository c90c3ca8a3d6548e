namespace Game;

/// <summary>Keeps the states that effects lay on roles.</summary>
public sealed class EffectStateManager
{
    public void Init() { }

    /// <summary>Takes one back that has ended.</summary>
    public void DestroyEffectState(BaseEffectState state) { }
}
