using System;

namespace Game;

// This file contains the states that use tags. Most of them add tags to the role, which conditions and filters can check.

/// <summary>
/// Adds tags to the role. They are removed when the state ends, even if another state has added the same tags. Permanent tags stay.
/// </summary>
public sealed class EffectTagState() : BaseEffectState(EffectStateType.EffectTagState)
{
    public new EffectTagStateMeta MetaEffectState => (EffectTagStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        foreach (string tag in MetaEffectState.tags)
        {
            if (isHeld) owner.AddTemporaryTag(tag);
            else owner.RemoveTemporaryTag(tag);
        }
    }
}

/// <summary>
/// Makes the role immune to states with certain tags. The immunity is removed when this state ends, even if another active state provides
/// the same immunity.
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

/// <summary>Makes the role destroy the breakable obstacles that it runs into.</summary>
public sealed class EffectDestroyColliderState() : BaseEffectState(EffectStateType.EffectDestroyColliderState)
{
    public new EffectDestroyColliderStateMeta MetaEffectState => (EffectDestroyColliderStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.AddTag(TagType.DestroyCollider);
        else owner.RemoveTag(TagType.DestroyCollider);
        owner.model.EnableDestroyCollider = isHeld ? MetaEffectState.value : -1;
        // Push the role out if it is inside an obstacle that it has damaged, but not destroyed.
        if (!isHeld && owner.model.collision is { } collision) collision.CheckStrength = true;
    }
}

/// <summary>Makes the role fly. <see cref="WorldObjectStateFly"/> handles the flight and the landing.</summary>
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
        owner.model.StartFly(MetaEffectState, Math.Max(LeftFrame - 1, 1));
    }
}

/// <summary>Lets the role swim while the state lasts.</summary>
public sealed class EffectSwimState() : BaseEffectState(EffectStateType.EffectSwimState)
{
    protected override void Change(bool isHeld)
    {
        // The role may already have the tag from its dive. The last of these states removes it.
        if (isHeld) owner.AddTemporaryTag(GameTag.GetTagName(TagType.Swim));
        else if (owner.GetEffectStateCount(Type) == 1) owner.RemoveTemporaryTag(GameTag.GetTagName(TagType.Swim));
        owner.model.swimFrames = isHeld ? MetaEffectState.duration : 0;
    }

    public override void UpdateLeftTime()
    {
        base.UpdateLeftTime();
        owner.model.swimFrames = MetaEffectState.duration;
    }
}
