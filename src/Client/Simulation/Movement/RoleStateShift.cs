namespace Game;

/// <summary>A role's dash or knockback. The role can't leave the map, but it can end up in water.</summary>
public sealed class RoleStateShift : WorldObjectStateShift
{
    public new RoleModel model => (RoleModel)base.model;
    public new Role owner => model.owner;
    public new RoleView? view => model.view;
    public bool isHitBack;

    /// <summary>The role's y position while it dashes through water.</summary>
    public Fix shiftOnWaterHeight;

    public override void Init(ShiftMoveParam param)
    {
        base.Init(param);
        isHitBack = param.animEffectType == AnimationEffectType.HitBack;
        shiftOnWaterHeight = model.meta.height * LogicConst.g_flopBili;
    }

    public override void Simulate()
    {
        if (frame == 0 && isHitBack)
        {
            view?.animator.Try(static animator =>
            {
                animator.SetRoleAnimBool(RoleAnimBoolType.Hit_03, false);
                animator.PlayRoleCommonAnim(RoleAnimCommonType.Hit_01);
            });
        }
        base.Simulate();
        CollisionUtil.KeepOnMap(model);

        if (model.HasState(StateType.Water)) model.coord.y = model.nextCoord.y = model.nextAimY = shiftOnWaterHeight;
    }

    protected override void Arrive()
    {
        if (isHitBack) view.Try(static view => view.animator?.SetRoleAnimBool(RoleAnimBoolType.Hit_03, true));
        if (model.terrainInfo is { type: AreaTerrainType.Water, body: { } water }) model.EnterWater(water);
    }
}
