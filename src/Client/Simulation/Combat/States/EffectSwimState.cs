namespace Game;

/// <summary>How long it can swim. The event that lets it swim puts on the tag.</summary>
public sealed class EffectSwimState() : BaseEffectState(EffectStateType.EffectSwimState)
{
    public override void OnAdd()
    {
        base.OnAdd();
        owner.model.swimFrames = MetaEffectState.duration;
    }

    public override void OnRemove()
    {
        base.OnRemove();
        owner.RemoveTag(TagType.Swim);
        owner.model.swimFrames = 0;
    }

    public override void UpdateLeftTime()
    {
        base.UpdateLeftTime();
        owner.model.swimFrames = MetaEffectState.duration;
    }
}
