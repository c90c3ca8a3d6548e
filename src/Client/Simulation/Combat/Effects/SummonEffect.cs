using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Calls a creature of the caster's. Whom the action reaches doesn't matter.</summary>
public sealed class SummonEffect : BaseEffect
{
    private readonly Stack<Call> _spareCalls = [];

    public SummonEffect() => Type = EffectType.SummonEffect;

    public new SummonEffectMeta MetaEffect => (SummonEffectMeta)base.MetaEffect;

    public override void DoEffect(int exeFrame)
    {
        Targets.Clear();
        base.DoEffect(exeFrame);
        if (findSummon(MetaEffect.summon_id) is not { } summon)
        {
            GameUtil.LogError(
                $"SummonEffect.DoEffect: Can not find summon cfg id: [{MetaEffect.summon_id}] from role: {TriggerRole.name}", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        Call call = _spareCalls.Count > 0 ? _spareCalls.Pop() : new Call(this);
        call.Summon = summon;
        call.EndCoord = SkillUtil.CaculateEndCoordByPos(TriggerRole, MetaEffect.isFree, BombCoord, Context);
        FramerUtil.CreateFramer(FramerType.SummonEffect, MetaEffect.delay, call.Fire, Framer.Piority.Default, 1, false);
    }

    private Summon? findSummon(int summon_id)
    {
        foreach (Summon summon in TriggerRole.summons)
        {
            if (summon.config.cfg_id == summon_id) return summon;
        }
        return null;
    }

    private void takeEffect(Summon summon, FixVec3 endCoord) => summon.model.Reset(endCoord, MetaEffect.lifetime, MetaEffect.isCollide);

    /// <summary>A call that waits for its delay.</summary>
    private sealed class Call
    {
        public readonly Action Fire;
        public Summon Summon = null!;
        public FixVec3 EndCoord;

        public Call(SummonEffect effect) => Fire = () =>
        {
            effect.takeEffect(Summon, EndCoord);
            effect._spareCalls.Push(this);
        };
    }
}
