namespace Game;

// States that add tags to their role, for conditions and filters.

/// <summary>Adds tags to the role. When one of several such states ends, its tags are removed even if another one has added them, too.</summary>
public sealed class EffectTagState() : BaseEffectState(EffectStateType.EffectTagState)
{
    public new EffectTagStateMeta MetaEffectState => (EffectTagStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.AddTags(MetaEffectState.tags);
        else owner.RemoveTags(MetaEffectState.tags);
    }
}

/// <summary>
/// Makes the role immune to states with certain tags. When one of several such states ends, the immunity against its tags ends even if
/// another one provides it, too.
/// </summary>
public sealed class EffectImmuneState() : BaseEffectState(EffectStateType.EffectImmuneState)
{
    public new EffectImmuneStateMeta MetaEffectState => (EffectImmuneStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        foreach (string tag in MetaEffectState.listStateTags)
        {
            if (isHeld) owner.model.mapImmuneStateTags[tag] = tag;
            else owner.model.mapImmuneStateTags.Remove(tag);
        }
    }
}

/// <summary>Reverses the role's movement controls.</summary>
public sealed class EffectOppositeMoveState() : BaseEffectState(EffectStateType.EffectOppositeMoveState)
{
    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.AddTag(TagType.OppsiteMove);
        else owner.RemoveTag(TagType.OppsiteMove);
        owner.model.EnableOppsiteMove = isHeld;
    }
}

/// <summary>The role destroys breakable obstacles that it runs into.</summary>
public sealed class EffectDestroyColliderState() : BaseEffectState(EffectStateType.EffectDestroyColliderState)
{
    public new EffectDestroyColliderStateMeta MetaEffectState => (EffectDestroyColliderStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.AddTag(TagType.DestroyCollider);
        else owner.RemoveTag(TagType.DestroyCollider);
        owner.model.EnableDestroyCollider = isHeld ? MetaEffectState.value : -1;
    }
}

/// <summary>Makes the role fly. When the state ends, it lands automatically.</summary>
public sealed class EffectFlyState() : BaseEffectState(EffectStateType.EffectFlyState)
{
    public new EffectFlyStateMeta MetaEffectState => (EffectFlyStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        if (!isHeld)
        {
            owner.RemoveTag(TagType.Fly);
            return;
        }
        owner.AddTag(TagType.Fly);
        owner.model.StartFly(MetaEffectState);
    }
}

/// <summary>Lets the role swim while the state lasts.</summary>
public sealed class EffectSwimState() : BaseEffectState(EffectStateType.EffectSwimState)
{
    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.AddTag(TagType.Swim);
        else owner.RemoveTag(TagType.Swim);
        owner.model.swimFrames = isHeld ? MetaEffectState.duration : 0;
    }

    public override void UpdateLeftTime()
    {
        base.UpdateLeftTime();
        owner.model.swimFrames = MetaEffectState.duration;
    }
}
