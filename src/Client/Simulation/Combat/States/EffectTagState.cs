namespace Game;

/// <summary>It has some more tags. The first of several to end takes its tags along.</summary>
public sealed class EffectTagState() : BaseEffectState(EffectStateType.EffectTagState)
{
    public new EffectTagStateMeta MetaEffectState => (EffectTagStateMeta)base.MetaEffectState;

    public override void OnAdd()
    {
        base.OnAdd();
        owner.AddTags(MetaEffectState.tags);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        owner.RemoveTags(MetaEffectState.tags);
    }
}
