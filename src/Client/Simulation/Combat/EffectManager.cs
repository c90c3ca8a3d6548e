namespace Game;

/// <summary>Applies the effects of skills.</summary>
public sealed class EffectManager
{
    public void Init() { }
}
