namespace Game;

/// <summary>Confused: it wanders about at random.</summary>
public sealed class EffectChaosState() : BaseEffectState(EffectStateType.EffectChaosState)
{
    /// <summary>Frames until it turns again.</summary>
    public int randomDirCounter;
    public int randomAngle = -1;

    public override void OnAdd()
    {
        base.OnAdd();
        Steering.Let(owner.model, false);
        randomDirCounter = 0;
        randomAngle = -1;
    }

    public override void OnRemove()
    {
        base.OnRemove();
        Steering.Let(owner.model, true);
    }

    // After the role has let go of its steering, and before it moves.
    public override void BeforeSimulate()
    {
        if (randomDirCounter <= 0)
        {
            randomDirCounter = MathUtil.Random(1, 15, RandomType.Skill_EChaosState_Counter, WorldObjectType.Role, owner.id);
            randomAngle = MathUtil.Random(1, 360, RandomType.Skill_EChaosState_Angle, WorldObjectType.Role, owner.id);
        }
        else randomDirCounter--;
        owner.model.Angle = randomAngle;
    }
}
