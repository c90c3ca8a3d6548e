using Zorva.Engine;

namespace Game;

/// <summary>Covers the screen of everybody, whoever carries it.</summary>
public sealed class EffectScreenBlockState() : BaseEffectState(EffectStateType.EffectScreenBlockState)
{
    private SceneObject? _obscure;

    protected override void Change(bool isHeld)
    {
        if (!isHeld) Uncover();
        else if (Battle.Current.hasViews) _obscure = ScreenCover.Make(GameMain.s_uiRoot);
    }

    /// <summary>Also when the battle ends, which ends no state.</summary>
    internal void Uncover()
    {
        _obscure?.Destroy();
        _obscure = null;
    }
}
