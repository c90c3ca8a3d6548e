using System;

namespace Game;

/// <summary>Creates the effects of skills.</summary>
public sealed class EffectManager
{
    /// <summary>The effects' names, indexed by <see cref="EffectType"/>.</summary>
    public static readonly string[] s_aEffectNames = Enum.GetNames<EffectType>()[..(int)EffectType.Count];

    public void Init()
    {
        for (EffectType type = 0; type < EffectType.Count; type++)
            GameUtil.LogInfo($"EffectManager.Init: Effect Type: {type}, Value: {(int)type}", GameUtil.CHANNEL_SKILL, true);
    }

    public void Destroy() { }

    /// <summary>Creates an effect. The caller must set its configuration.</summary>
    public BaseEffect CreateEffect(EffectType type) =>
        (BaseEffect?)Kinds<EffectType>.Find((int)type)?.NewThing() ?? throw new ArgumentOutOfRangeException(nameof(type), type, "The tables know no such effect.");

    public string GetEffectName(EffectType type) => s_aEffectNames[(int)type];
    public string GetEffectNameByIndex(int index) => s_aEffectNames[index];
}
