/*
 * Turns each target, then hides it and starts a curve movement to the end position. Appear is the
 * callback of that movement: it shows the target again and starts its timers. The target thus
 * really travels during the effect's duration, only unseen. It shares FaceAwayFrom with MoveEffect
 * but doesn't inherit from it.
 */
namespace Game;

/// <summary>Teleports the targets: they disappear, and reappear at another position after the effect's duration.</summary>
public sealed class TeleportEffect : BaseEffect
{
    private readonly MoveEnds _ends;

    public TeleportEffect()
    {
        Type = EffectType.TeleportEffect;
        _ends = new(Appear);
    }

    public new TeleportEffectMeta MetaEffect => (TeleportEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        // Turn the role first, as MoveEffect does, because the end position is calculated from the
        // role afterwards.
        caculateFacing(role);
        doMove(role);
    }

    private void caculateFacing(Role role)
    {
        RoleModel model = role.model;
        switch (MetaEffect.directionType)
        {
            // The caster can be its own target. Its position minus itself is a zero vector, which
            // gives no direction, so the guard sends it to the next case, where it keeps its own
            // facing.
            case DirectionType.AttackVictimCenter when role != TriggerRole:
                MoveEffect.FaceAwayFrom(TriggerRole.model.coord, role);
                break;
            case DirectionType.AttackVictimCenter or DirectionType.Victim:
                model.ChangeFacing(model.Facing2Angle());
                break;
            case DirectionType.Attack:
                model.ChangeFacing(TriggerRole.model.Facing2Angle());
                break;
            default:
                GameUtil.LogError($"TeleportEffect.caculateFacing: Wrong direction type: {MetaEffect.directionType}", GameUtil.CHANNEL_SKILL, true);
                model.ChangeFacing(0);
                break;
        }
    }

    private void doMove(Role role)
    {
        TeleportEffectMeta meta = MetaEffect;
        Fix distance = ConfigMetaUtil.TeleportEffect_Distance(meta, Context);
        int duration = ConfigMetaUtil.TeleportEffect_Duration(meta, Context);
        FixVec3 from = role.model.coord, end = SkillUtil.CaculateEndCoordByDistance(role, meta.isFree, distance, Context);
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Para, from, end, duration, _ends.For(role));
        param.top = from.y;
        param.isCaculateAimCoord = true;
        // Hide the role only if the movement has started, because only Appear makes it visible
        // again.
        if (role.model.StartCurve(param)) role.view.Try(static view => view.SetActive_Renderers(false));
    }

    private void Appear(Role role)
    {
        role.model.TowardType = TowardType.Positive;
        FramerUtil.CreateFramer_Move_RestoreTime(role, FramerType.TeleportEffect_RestoreTime, MetaEffect.restoreTime);
        FramerUtil.CreateFramer_UnableEffectTime(role, FramerType.TeleportEffect_UnableEffectTime, MetaEffect.unableEffectTime);
        role.view.Try(static view => view.SetActive_Renderers(true));
    }
}
