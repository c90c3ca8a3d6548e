namespace Game;

// States that open or close gates of their role, and nothing else.

/// <summary>Rooted: it can neither walk nor pick anything up, but turn and fight.</summary>
public sealed class EffectMoveLockState() : BaseEffectState(EffectStateType.EffectMoveLockState)
{
    public override void OnAdd()
    {
        base.OnAdd();
        Let(false);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        Let(true);
    }

    private void Let(bool value)
    {
        RoleModel model = owner.model;
        model.EnableMove = value;
        model.EnableFood = value;
        model.EnableStar = value;
    }
}

/// <summary>Too tired for skills.</summary>
public sealed class EffectTiredState() : BaseEffectState(EffectStateType.EffectTiredState)
{
    public override void OnAdd()
    {
        base.OnAdd();
        owner.model.EnableSkill = false;
    }

    public override void OnRemove()
    {
        base.OnRemove();
        owner.model.EnableSkill = true;
    }
}

/// <summary>The skills of others don't reach it.</summary>
public sealed class EffectInvincibleState() : BaseEffectState(EffectStateType.EffectInvincibleState)
{
    public override void OnAdd()
    {
        base.OnAdd();
        owner.model.EnableInvincible = true;
    }

    public override void OnRemove()
    {
        base.OnRemove();
        owner.model.EnableInvincible = false;
    }
}

/// <summary>Nothing interrupts it: no stun, no sleep, no animation of another's skill.</summary>
public sealed class EffectNoInterruptState() : BaseEffectState(EffectStateType.EffectNoInterruptState)
{
    public override void OnAdd()
    {
        base.OnAdd();
        owner.model.EnableNoInterrupt = true;
    }

    public override void OnRemove()
    {
        owner.model.EnableNoInterrupt = false;
        base.OnRemove();
    }
}

/// <summary>It goes the other way than it is steered.</summary>
public sealed class EffectOppositeMoveState() : BaseEffectState(EffectStateType.EffectOppositeMoveState)
{
    public override void OnAdd()
    {
        base.OnAdd();
        owner.AddTag(TagType.OppsiteMove);
        owner.model.EnableOppsiteMove = true;
    }

    public override void OnRemove()
    {
        base.OnRemove();
        owner.RemoveTag(TagType.OppsiteMove);
        owner.model.EnableOppsiteMove = false;
    }
}
