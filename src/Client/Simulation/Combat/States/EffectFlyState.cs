namespace Game;

/// <summary>Lets it fly. It lands by itself, whenever this ends.</summary>
public sealed class EffectFlyState() : BaseEffectState(EffectStateType.EffectFlyState)
{
    public new EffectFlyStateMeta MetaEffectState => (EffectFlyStateMeta)base.MetaEffectState;

    public override void OnAdd()
    {
        base.OnAdd();
        owner.AddTag(TagType.Fly);
        owner.model.StartFly(MetaEffectState);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        owner.RemoveTag(TagType.Fly);
    }
}
