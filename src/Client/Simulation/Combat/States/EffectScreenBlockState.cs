using Zorva.Engine;

namespace Game;

/// <summary>Covers the screens of all players, not just the screen of the player whose role is affected.</summary>
public sealed class EffectScreenBlockState() : BaseEffectState(EffectStateType.EffectScreenBlockState)
{
    private SceneObject? _obscure;

    protected override void Change(bool isHeld) => this.Try(isHeld, static (state, isHeld) => state.Cover(isHeld));

    private void Cover(bool isHeld)
    {
        _obscure?.Destroy();
        _obscure = isHeld && Battle.Current.hasViews ? ScreenCover.Make(GameMain.s_uiRoot) : null;
        Battle.Current.TakeAlong(_obscure);
    }
}
