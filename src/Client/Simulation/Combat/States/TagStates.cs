namespace Game;

// States that put tags on their role, so that rules can ask for them.

/// <summary>It has the tags of its row. The first of several to end takes its tags along.</summary>
public sealed class EffectTagState() : BaseEffectState(EffectStateType.EffectTagState)
{
    public new EffectTagStateMeta MetaEffectState => (EffectTagStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.AddTags(MetaEffectState.tags);
        else owner.RemoveTags(MetaEffectState.tags);
    }
}

/// <summary>States of some tags can't be laid on it. The first of several to end takes its tags along.</summary>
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

/// <summary>It goes the other way than it is steered.</summary>
public sealed class EffectOppositeMoveState() : BaseEffectState(EffectStateType.EffectOppositeMoveState)
{
    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.AddTag(TagType.OppsiteMove);
        else owner.RemoveTag(TagType.OppsiteMove);
        owner.model.EnableOppsiteMove = isHeld;
    }
}

/// <summary>What it runs into breaks, if it can.</summary>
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

/// <summary>Lets it fly. It lands by itself, whenever this ends.</summary>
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

/// <summary>Lets it swim for as long.</summary>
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
