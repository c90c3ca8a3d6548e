using System.Collections.Generic;

namespace Game;

/// <summary>Removes effect states from the targets. Unlike other effects, it doesn't play an animation.</summary>
public sealed class RemoveStateEffect : BaseEffect
{
    public RemoveStateEffect() => Type = EffectType.RemoveStateEffect;

    public new RemoveStateEffectMeta MetaEffect => (RemoveStateEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        List<EffectStateType> types = MetaEffect.stateTypeEnum;
        for (int i = types.Count - 1; i >= 0; i--) role.RemoveEffectState(types[i]);
    }
}
