namespace Game;

/// <summary>Moves a role along a curve, such as a jump, and plays the animations for take-off, top and landing.</summary>
public sealed class RoleCurve(RoleModel model) : WorldObjectCurve(model)
{
    public new Role owner => (Role)base.owner;
    public new RoleModel model => (RoleModel)base.model;
    public new RoleView? view => (RoleView?)base.view;

    /// <summary>Does nothing, because <see cref="Simulate"/> already starts the animation that plays at the top of a jump.</summary>
    public override void ReachTop() { }

    public override void Simulate()
    {
        if (info is { isHitBack: false }) view?.animator.Try(this, static (animator, flight) => flight.ShowStep(animator, flight.info!));
        base.Simulate();
    }

    private void ShowStep(RoleAnimator animator, CurveLineInfo line)
    {
        if (line.isJump) ShowRise(animator, RoleAnimTriggerType.Force_Jump_01, RoleAnimTriggerType.Jump_03);
        if (line.isHitJump) ShowRise(animator, RoleAnimTriggerType.Force_Hit_Fly_01, RoleAnimTriggerType.Hit_Fly_03);
        if (frame != 0) return;
        if (line.isDown) animator.SetRoleAnimTrigger(RoleAnimTriggerType.Force_Jump_04);
        if (line.isBounce) view!.PlayImmediately(RoleAnimCommonType.Bounce_Fly_01, -1, 1);
    }

    private void ShowRise(RoleAnimator animator, RoleAnimTriggerType start, RoleAnimTriggerType top)
    {
        if (frame == 0) animator.SetRoleAnimTrigger(start);
        else if (frame == lineHigh) animator.SetRoleAnimTrigger(top);
    }

    public override void Complete()
    {
        if (info is not { } line) return;
        view?.animator.Try(line, ShowEnd);
        if (line.isFog) view.Try(static view => view.gfx?.PlayGfx(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Jump_05)));
        base.Complete();
    }

    private static void ShowEnd(RoleAnimator animator, CurveLineInfo line)
    {
        if (line.isHitBack)
        {
            animator.SetRoleAnimBool(RoleAnimBoolType.Hit_03, true);
            return;
        }
        if (line.isJump || line.isDown || line.isHoleDown) animator.SetRoleAnimTrigger(RoleAnimTriggerType.Jump_05);
        if (line.isHitJump)
            animator.SetRoleAnimTrigger(line.aimTerrainType == AreaTerrainType.Water ? RoleAnimTriggerType.Hit_Swim : RoleAnimTriggerType.Hit_Fly_05);
        if (!line.isBounce) return;
        animator.SetRoleAnimTrigger(RoleAnimTriggerType.Bounce_Fly_02);
        animator.ResetRoleAnimTrigger(RoleAnimTriggerType.Bounce_Fly_02);
    }

    public override void Abandon()
    {
        if (info == null) return;
        base.Abandon();
        // The role may be above an obstacle.
        if (model.collision != null) model.collision.CheckStrength = true;
        // Undo what a bounce, a teleport or a jump out of a hole has changed, because its callback isn't called.
        model.triggerBounceRole = null;
        if (!model.HasState(StateType.Hole)) model.holeState.cb_exitHole();
        view.Try(static view => view.SetActive_Renderers(true));
    }

    public override void Destroy()
    {
        // Keep the role at the height at which it landed. Set this first, because base.Destroy runs the flight's callbacks, which may
        // change the target height again.
        if (info != null) model.nextAimY = info.aimPos.y;
        base.Destroy();
    }
}
