/*
 * Supplies the two steps that MoveEffect leaves open. After MoveEffect has turned the target,
 * doMove calculates the end position and starts the curve; when the curve ends, Arrive resets the
 * target and starts its timers.
 */
namespace Game;

/// <summary>Moves the targets through the air: makes the caster jump, or throws other roles.</summary>
public sealed class CurveEffect : MoveEffect
{
    public CurveEffect() => Type = EffectType.CurveEffect;

    public new CurveEffectMeta MetaEffect => (CurveEffectMeta)base.MetaEffect;

    protected override bool doMove(Role role, AfterAction arrive)
    {
        CurveEffectMeta meta = MetaEffect;
        Fix distance = ConfigMetaUtil.CurveEffect_Distance(meta, Context);
        int duration = ConfigMetaUtil.CurveEffect_Duration(meta, Context);
        FixVec3 end = SkillUtil.CaculateEndCoord(role, meta.isFree, distance, Context);
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Para, role.model.coord, end, duration, arrive);
        param.animEffectType = meta.animEffectType;
        param.top = meta.top;
        param.isHorizon = meta.horizon;
        param.isFog = param.isCaculateAimCoord = true;
        // If this is false, MoveEffect.DoEffect restores the TowardType that the role had before.
        return role.model.StartCurve(param);
    }

    /// <summary>
    /// Undoes the TowardType that MoveEffect may have set for the flight, before the shared part
    /// starts the timers and notifies the caster's skill.
    /// </summary>
    protected override void Arrive(Role role)
    {
        role.model.TowardType = TowardType.Positive;
        role.model.EnableForceCollision = true;
        Arrive(role, FramerType.CurveEffect_RestoreTime, FramerType.CurveEffect_UnableEffectTime, EventMessageType.Skill_AJP_CurveComplete);
    }
}
