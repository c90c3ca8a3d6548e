/*
 * Goes through the configured states for each role that is hit and sends each one to takeEffect,
 * either directly or through the delay queue and LayLater. takeEffect checks immunity and
 * stacking, and Lay creates the state and hands it to the role.
 */
namespace Game;

/// <summary>Applies effect states to the targets, immediately or after a delay.</summary>
public sealed class AddStateEffect : BaseEffect
{
    private readonly Delays<(Role, int, EffectStateMeta)> _delays;

    public AddStateEffect()
    {
        Type = EffectType.AddStateEffect;
        _delays = new(FramerType.AddStateEffect, LayLater);
    }

    public new AddStateEffectMeta MetaEffect => (AddStateEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        foreach (EffectStateMeta esm in MetaEffect.states)
        {
            // Stores the role's current ReviveCount, so that LayLater can drop the state if the
            // role has died and been revived during the delay.
            if (esm.delay <= 0) takeEffect(role, esm);
            else _delays.Start(esm.delay - 1, (role, role.model.ReviveCount, esm));
        }
    }

    // Called when a state's delay is over. If the effect has been executed again in the meantime, the state gets the Context of the later
    // execution.
    private void LayLater((Role Role, int Life, EffectStateMeta Meta) state)
    {
        if (state.Role is { IsInBattle: true, model.Alive: true } role && role.model.ReviveCount == state.Life) takeEffect(role, state.Meta);
    }

    private void takeEffect(Role role, EffectStateMeta esm)
    {
        foreach (string tag in esm.stateTags)
        {
            // A single immune tag blocks the whole state, and nothing is logged for it.
            if (role.model.mapImmuneStateTags.ContainsKey(tag)) return;
        }
        // With a stack limit of 3, a count of 2 creates another state, while a count of 3 only
        // renews the one with the least time left. A state that can't stack and is already present
        // is left unchanged.
        bool hasType = role.HasEffectState(esm.type);
        int count = hasType && esm.CanStack ? role.GetEffectStateCount(esm, TriggerRole) : 0;
        bool isFull = hasType && esm.CanStack && count >= esm.stack;
        bool isCreate = !hasType || (esm.CanStack && !isFull);
        if (isCreate) Lay(role, esm);
        else if (isFull) role.GetEffectStateByMinLeftTime(esm.type, TriggerRole)?.UpdateLeftTime();

        // Stack is the count before this call added anything, and 0 for states that can't stack.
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
        // The state gets its context, bullet data and targets before AddEffectState, so they are
        // already in place when the role receives it.
        state.SetContext(Context);
        state.SetBulletParam(MetaBullet, BombCoord);
        state.SetTargets(Targets);
        role.AddEffectState(state);
    }
}
