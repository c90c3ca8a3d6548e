/*
 * Looks up the configured creature among the caster's summons, calculates its position and, after
 * a delay, resets it there. The creature already exists as an entry in TriggerRole.summons, so
 * none is created here.
 */
namespace Game;

/// <summary>Summons one creature for the caster, regardless of the number of targets.</summary>
public sealed class SummonEffect : BaseEffect
{
    private readonly Delays<(Summon, FixVec3)> _delays;

    public SummonEffect()
    {
        Type = EffectType.SummonEffect;
        _delays = new(FramerType.SummonEffect, takeEffect);
    }

    public new SummonEffectMeta MetaEffect => (SummonEffectMeta)base.MetaEffect;

    public override void DoEffect(int exeFrame)
    {
        // With an empty list, the base method still logs and sets the target count to 0, but
        // handles no target.
        Targets.Clear();
        base.DoEffect(exeFrame);
        if (findSummon(MetaEffect.summon_id) is not { } summon)
        {
            GameUtil.LogError(
                $"SummonEffect.DoEffect: Can not find summon cfg id: [{MetaEffect.summon_id}] from role: {TriggerRole.name}", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        // Calculate the position now, because BombCoord and Context can change before the timer
        // fires.
        _delays.Start(MetaEffect.delay, (summon, SkillUtil.CaculateEndCoordByPos(TriggerRole, MetaEffect.isFree, BombCoord, Context)));
    }

    private Summon? findSummon(int summon_id)
    {
        foreach (Summon summon in TriggerRole.summons)
        {
            if (summon.config.cfg_id == summon_id) return summon;
        }
        return null;
    }

    private void takeEffect((Summon Summon, FixVec3 EndCoord) call) => call.Summon.model.Reset(call.EndCoord, MetaEffect.lifetime, MetaEffect.isCollide);
}
