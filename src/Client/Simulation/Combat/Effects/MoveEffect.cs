namespace Game;

/// <summary>
/// Base class for effects that move their targets. All targets except the caster are first turned in the direction of the movement.
/// </summary>
public abstract class MoveEffect : BaseEffect
{
    private readonly MoveEnds _ends;

    protected MoveEffect() => _ends = new(Arrive);

    public new MoveEffectMeta MetaEffect => (MoveEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        if (!checkEnableEffect(role)) return;
        TowardType before = role.model.TowardType;
        caculateFacing(role);
        // If the role can't be moved, restore its old TowardType. With the new one, it might walk backwards from now on.
        if (!doMove(role, _ends.For(role))) role.model.TowardType = before;
    }

    private bool checkEnableEffect(Role role) => !role.model.EnableNoInterrupt || role == TriggerRole;

    private void caculateFacing(Role role)
    {
        if (MetaEffect.towardType != TowardType.Source) role.model.TowardType = MetaEffect.towardType;
        if (role == TriggerRole) return;
        switch (MetaEffect.directionType)
        {
            case DirectionType.AttackVictimCenter:
                FaceAwayFrom(TriggerRole.model.coord, role);
                break;
            case DirectionType.Attack:
                role.model.ChangeFacing(TriggerRole.model.Facing2Angle());
                break;
            case DirectionType.Victim:
                role.model.ChangeFacing(role.model.Facing2Angle());
                break;
            case DirectionType.BulletVictimCenter:
                FaceAwayFrom(BombCoord, role);
                break;
            default:
                GameUtil.LogError($"MoveEffect.caculateFacing: Wrong direction type: {MetaEffect.directionType}", GameUtil.CHANNEL_SKILL, true);
                role.model.ChangeFacing(0);
                break;
        }
    }

    internal static void FaceAwayFrom(FixVec3 place, Role role) =>
        role.model.ChangeFacing(MathUtil.FixVector3toAngle(role.model.coord - place));

    /// <summary>Starts the movement. Returns false if the role can't be moved.</summary>
    protected abstract bool doMove(Role role, AfterAction arrive);

    protected abstract void Arrive(Role role);

    /// <summary>
    /// Called when the movement ends. For a short time, prevents the role from acting and protects it from other roles' skills. If the role
    /// is the caster, also sends an event that tells its skill that the movement is over.
    /// </summary>
    protected void Arrive(Role role, FramerType restore, FramerType unable, EventMessageType complete)
    {
        FramerUtil.CreateFramer_Move_RestoreTime(role, restore, MetaEffect.restoreTime);
        FramerUtil.CreateFramer_UnableEffectTime(role, unable, MetaEffect.unableEffectTime);
        if (role == TriggerRole) GameMain.s_eventManager.Send((int)complete, Context);
    }
}
