namespace Game;

/// <summary>
/// Base class for states that prevent the role from doing anything, such as a stun. Such a state has no effect if the role is protected
/// from interruption at the moment when the state is applied.
/// </summary>
public abstract class HelplessState(EffectStateType type) : BaseEffectState(type)
{
    /// <summary>
    /// Whether the state is in effect. If the role was protected from interruption when the state started, this is false, and there is
    /// nothing to undo at the end.
    /// </summary>
    public bool exec;

    internal override bool PreventsSkills => exec;

    protected sealed override void Change(bool isHeld)
    {
        if (isHeld) exec = !owner.model.EnableNoInterrupt;
        if (!exec) return;
        exec = isHeld;
        Take(isHeld);
    }

    protected virtual void Take(bool isHeld) => owner.model.Hold(isHeld, Gate.Move, Gate.Rotation, Gate.Food, Gate.Star, Gate.Skill);
}

/// <summary>The role sleeps until it takes damage or the state's duration is over.</summary>
public sealed class EffectSleepState() : HelplessState(EffectStateType.EffectSleepState);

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
