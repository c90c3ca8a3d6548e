/*
 * Supplies the steps that MoveEffect leaves open: doMove fills in a shift with a speed, up to
 * three phases and a stop condition, and Arrive runs as its callback when the shift ends.
 */
namespace Game;

/// <summary>Moves the targets along the ground: makes the caster dash, or knocks other roles back.</summary>
public sealed class ShiftEffect : MoveEffect
{
    public ShiftEffect() => Type = EffectType.ShiftEffect;

    public new ShiftEffectMeta MetaEffect => (ShiftEffectMeta)base.MetaEffect;

    protected override bool doMove(Role role, AfterAction arrive)
    {
        ShiftEffectMeta meta = MetaEffect;
        ShiftMoveParam param = MoveParamManager.GetShiftMoveParam();
        param.animEffectType = meta.animEffectType;
        param.speed = ConfigMetaUtil.ShiftEffect_Speed(meta, Context);
        // Without any phase there is no movement to start. Returning false makes
        // MoveEffect.DoEffect restore the old TowardType, and Arrive isn't called because the
        // callback hasn't been set yet.
        if (!param.SetPhases(
            ConfigMetaUtil.ShiftEffect_Speed_T0(meta, Context),
            ConfigMetaUtil.ShiftEffect_Speed_T1(meta, Context),
            ConfigMetaUtil.ShiftEffect_Speed_T2(meta, Context)))
        {
            GameUtil.LogError("ShiftEffect.doMove: Shift speed t0,t1,t2 can not be all empty !", GameUtil.CHANNEL_SKILL, true);
            return false;
        }
        param.stopCondType = meta.stopCondType;
        param.roleTrigger = TriggerRole;
        param.isCheckRoleCollision = GameDefine.CollisionEnemyComplete(meta.stopCondType);
        // A configured radius of 0 means that the moved role's own radius is used.
        param.collisionRadius = meta.collide_radius == 0 ? role.model.meta.radius : meta.collide_radius;
        param.callback = arrive;
        return role.model.StartShift(param);
    }

    /// <summary>
    /// Resets the TowardType, which MoveEffect may have changed for the shift.
    /// </summary>
    protected override void Arrive(Role role)
    {
        role.model.TowardType = TowardType.Positive;
        Arrive(role, FramerType.ShiftEffect_RestoreTime, FramerType.ShiftEffect_UnableEffectTime, EventMessageType.Skill_AJP_ShiftComplete);
    }
}
