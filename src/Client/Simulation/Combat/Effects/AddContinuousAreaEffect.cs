using System.Collections.Generic;

namespace Game;

/// <summary>Does nothing. Exists because tables may refer to it.</summary>
public sealed class AddContinuousAreaEffect : BaseEffect
{
    public AddContinuousAreaEffect() => Type = EffectType.AddContinuousAreaEffect;

    public new AddContinuousAreaEffectMeta MetaEffect => (AddContinuousAreaEffectMeta)base.MetaEffect;

    public override void Execute(List<Role>? targets, int exeFrame) { }
}
