/*
 * While the state lasts, the role carries a tag and its model holds the configured value; removal
 * takes the tag off and writes -1.
 */
namespace Game;

/// <summary>What it runs into breaks, if it can.</summary>
public sealed class EffectDestroyColliderState() : BaseEffectState(EffectStateType.EffectDestroyColliderState)
{
    public new EffectDestroyColliderStateMeta MetaEffectState => (EffectDestroyColliderStateMeta)base.MetaEffectState;

    public override void OnAdd()
    {
        base.OnAdd();
        owner.AddTag(TagType.DestroyCollider);
        owner.model.EnableDestroyCollider = MetaEffectState.value;
    }

    public override void OnRemove()
    {
        owner.RemoveTag(TagType.DestroyCollider);
        // The earlier value isn't saved, so this writes a fixed one.
        owner.model.EnableDestroyCollider = -1;
        base.OnRemove();
    }
}
