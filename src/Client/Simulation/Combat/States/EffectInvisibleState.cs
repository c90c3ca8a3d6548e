namespace Game;

/// <summary>Nobody sees it or takes aim at it. The first of several to end makes its picture visible again.</summary>
public sealed class EffectInvisibleState() : BaseEffectState(EffectStateType.EffectInvisibleState)
{
    public override void OnAdd()
    {
        base.OnAdd();
        owner.view?.SetInvisible(true);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        owner.view?.SetInvisible(false);
    }
}
