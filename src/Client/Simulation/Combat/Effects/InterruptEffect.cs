namespace Game;

/// <summary>Interrupts the running skills of the targets, except for roles that are invincible or protected from interruption.</summary>
public sealed class InterruptEffect : BaseEffect
{
    public InterruptEffect() => Type = EffectType.InterruptEffect;

    public new InterruptEffectMeta MetaEffect => (InterruptEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        if (role.model.EnableNoInterrupt || role.model.EnableInvincible) return;
        foreach (RoleSkill? skill in role.skills)
        {
            if (skill?.actionSeq is { } sequence && sequence.IsReceiveJump(SkillJumpType.Interrupted))
                GameMain.s_eventManager.Send((int)EventMessageType.Skill_AJP_ActionInterrupted, sequence.Context);
        }
    }
}
