/*
 * Starts a curve movement for each target with a height but without an end position. While the
 * target is in the air, its triggerBounceRole refers to the caster. When the movement ends, Land
 * clears that reference and starts the target's two timers.
 */
namespace Game;

/// <summary>Throws the targets straight up into the air.</summary>
public sealed class BounceEffect : BaseEffect
{
    private readonly MoveEnds _ends;

    public BounceEffect()
    {
        Type = EffectType.BounceEffect;
        _ends = new(Land);
    }

    public new BounceEffectMeta MetaEffect => (BounceEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Para, role.model.coord, FixVec3.None, MetaEffect.duration, _ends.For(role));
        param.top = MetaEffect.height;
        param.topDuration = MetaEffect.heightTime;
        param.isCaculateAimCoord = param.isBounce = true;
        // Set the caster only if the movement starts, because the reference is cleared by Land,
        // which is the callback of that movement.
        if (role.model.StartCurve(param)) role.model.triggerBounceRole = TriggerRole;
    }

    private void Land(Role role)
    {
        role.view.Try(static view => view.PlayImmediately(RoleAnimCommonType.Idle, -1, 1));
        role.model.triggerBounceRole = null;
        FramerUtil.CreateFramer_Move_RestoreTime(role, FramerType.BounceEffect_RestoreTime, MetaEffect.restoreTime);
        FramerUtil.CreateFramer_UnableEffectTime(role, FramerType.BounceEffect_UnableEffectTime, MetaEffect.unableEffectTime);
    }
}
