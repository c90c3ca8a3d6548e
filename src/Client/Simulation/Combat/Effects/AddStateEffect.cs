using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Lays states on the targets, at once or after a delay.</summary>
public sealed class AddStateEffect : BaseEffect
{
    private readonly Stack<DelayedState> _idle = [];

    public AddStateEffect() => Type = EffectType.AddStateEffect;

    public new AddStateEffectMeta MetaEffect => (AddStateEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        foreach (EffectStateMeta esm in MetaEffect.states)
        {
            if (esm.delay <= 0) takeEffect(role, esm);
            else Delay(role, esm);
        }
    }

    private void Delay(Role role, EffectStateMeta esm)
    {
        if (!_idle.TryPop(out DelayedState? delayed)) delayed = new(this);
        (delayed.Role, delayed.Meta) = (role, esm);
        FramerUtil.CreateFramer(FramerType.AddStateEffect, esm.delay - 1, delayed.Lay, Framer.Piority.Default, 1, false);
    }

    private void takeEffect(Role role, EffectStateMeta esm)
    {
        foreach (string tag in esm.stateTags)
        {
            if (role.model.mapImmuneStateTags.ContainsKey(tag)) return;
        }
        bool hasType = role.HasEffectState(esm.type);
        int count = hasType && esm.CanStack ? role.GetEffectStateCount(esm, TriggerRole) : 0;
        bool isFull = hasType && esm.CanStack && count >= esm.stack;
        bool isCreate = !hasType || (esm.CanStack && !isFull);
        if (isCreate) Lay(role, esm);
        else if (isFull) role.GetEffectStateByMinLeftTime(esm.type, TriggerRole)?.UpdateLeftTime();

        SkillLog.Write(GameLogType.Skill_ActionEffectStateAdd, role.id,
            $"AddStateEffect.takeEffect: Trigger:[{TriggerRole.name},{TriggerRole.id}], Target:[{role.name},{role.id}], Action id: {actionID}, " +
            $"Effect id: {MetaEffect.id}, StateType: {esm.type}, CanStack: {esm.CanStack}, IsCreate: {isCreate}, IsMaxStack: {isFull}, " +
            $"Stack: {count}, Logic frame: {GameLogic.s_logicFrame}");
    }

    private void Lay(Role role, EffectStateMeta esm)
    {
        BaseEffectState? state = GameMain.s_states.CreateEffectState(
            MetaAction, MetaProjectile, MetaEffect, esm, TriggerRole, skillOpType, sequenceID, actionID);
        if (state == null) return;
        state.SetContext(Context);
        state.SetBulletParam(MetaBullet, BombCoord);
        state.SetTargets(Targets);
        role.AddEffectState(state);
    }

    /// <summary>A state that waits for its timer. All else is as the effect has it by then.</summary>
    private sealed class DelayedState
    {
        public readonly Action Lay;
        public Role? Role;
        public EffectStateMeta? Meta;

        public DelayedState(AddStateEffect effect) => Lay = () =>
        {
            (Role role, EffectStateMeta meta) = (Role!, Meta!);
            (Role, Meta) = (null, null);
            effect._idle.Push(this);
            if (role.model.Alive) effect.takeEffect(role, meta);
        };
    }
}
