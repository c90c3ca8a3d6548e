namespace Game;

/// <summary>It can do nothing. Laid on a role that nothing interrupts, it takes nothing, even when that ends meanwhile.</summary>
public abstract class HelplessState(EffectStateType type) : BaseEffectState(type)
{
    /// <summary>It took something, and gives it back.</summary>
    public bool exec;

    protected sealed override void Change(bool isHeld)
    {
        if (isHeld) exec = !owner.model.EnableNoInterrupt;
        if (!exec) return;
        exec = isHeld;
        Take(isHeld);
    }

    protected virtual void Take(bool isHeld) => owner.model.Hold(isHeld, Gate.Move, Gate.Rotation, Gate.Food, Gate.Star, Gate.Skill);
}

/// <summary>Asleep, until somebody hurts it.</summary>
public sealed class EffectSleepState() : HelplessState(EffectStateType.EffectSleepState);

/// <summary>Stunned.</summary>
public sealed class EffectStunState() : HelplessState(EffectStateType.EffectStunState)
{
    protected override void Take(bool isHeld)
    {
        base.Take(isHeld);
        owner.model.Hold(isHeld, Gate.Joystick);
        if (MetaEffectState.isDefaultAction) owner.view.Try(isHeld, Show);
    }

    private static void Show(RoleView view, bool isStunned)
    {
        string gfx = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Stun);
        if (isStunned) view.animator?.PlayRoleCommonAnim(RoleAnimCommonType.Stun);
        view.animator?.SetRoleAnimBool(RoleAnimBoolType.Stun, isStunned);
        if (isStunned) view.gfx?.PlayGfx(gfx);
        else view.gfx?.StopGfx(gfx);
    }
}
