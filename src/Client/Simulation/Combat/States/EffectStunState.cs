/*
 * Switches off movement, rotation, food, stars, skills and the left joystick, then switches them
 * back on at the end. OnAdd decides this once and keeps the answer in exec, because the role's
 * protection can change before OnRemove.
 */
namespace Game;

/// <summary>Stunned: it can do nothing. Laid on a role that nothing interrupts, it takes nothing.</summary>
public sealed class EffectStunState() : BaseEffectState(EffectStateType.EffectStunState)
{
    /// <summary>It took something, and gives it back.</summary>
    public bool exec;

    public override void OnAdd()
    {
        base.OnAdd();
        exec = !owner.model.EnableNoInterrupt;
        if (exec) Let(false);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        if (exec) Let(true);
        // Clear doesn't reset this field, and the object is pooled.
        exec = false;
    }

    private void Let(bool value)
    {
        RoleModel model = owner.model;
        model.EnableMove = value;
        model.EnableRotation = value;
        model.EnableFood = value;
        model.EnableStar = value;
        model.EnableSkill = value;
        model.EnableReceiveLeftJoystickOperation = value;
        // Inverted: Let(false) takes the switches away, so it shows the stun.
        if (MetaEffectState.isDefaultAction) Show(!value);
    }

    private void Show(bool isStunned)
    {
        // Without a view only the visuals are skipped; Let has already set the switches.
        if (owner.view is not { } view) return;
        string gfx = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Stun);
        if (isStunned) view.animator?.PlayRoleCommonAnim(RoleAnimCommonType.Stun);
        view.animator?.SetRoleAnimBool(RoleAnimBoolType.Stun, isStunned);
        if (isStunned) view.gfx?.PlayGfx(gfx);
        else view.gfx?.StopGfx(gfx);
    }
}
