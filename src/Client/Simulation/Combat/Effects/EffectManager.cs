using System;

namespace Game;

/// <summary>Makes the effects of skills.</summary>
public sealed class EffectManager
{
    /// <summary>By <see cref="EffectType"/>.</summary>
    public static readonly string[] s_aEffectNames = Enum.GetNames<EffectType>()[..(int)EffectType.Count];

    public void Init()
    {
        for (EffectType type = 0; type < EffectType.Count; type++)
            GameUtil.LogInfo($"EffectManager.Init: Effect Type: {type}, Value: {(int)type}", GameUtil.CHANNEL_SKILL, true);
    }

    public void Destroy() { }

    /// <summary>Whoever asks for it gives it its rows next.</summary>
    public BaseEffect CreateEffect(EffectType type) => type switch
    {
        EffectType.HpEffect => new HpEffect(),
        EffectType.EnergyEffect => new EnergyEffect(),
        EffectType.ChargeEffect => new ChargeEffect(),
        EffectType.ShiftEffect => new ShiftEffect(),
        EffectType.CurveEffect => new CurveEffect(),
        EffectType.AddStateEffect => new AddStateEffect(),
        EffectType.RemoveStateEffect => new RemoveStateEffect(),
        EffectType.VibrationEffect => new VibrationEffect(),
        EffectType.InterruptEffect => new InterruptEffect(),
        EffectType.BounceEffect => new BounceEffect(),
        EffectType.AddContinuousAreaEffect => new AddContinuousAreaEffect(),
        EffectType.DestroyColliderEffect => new DestroyColliderEffect(),
        EffectType.TeleportEffect => new TeleportEffect(),
        EffectType.SummonEffect => new SummonEffect(),
        EffectType.StarPowerEffect => new StarPowerEffect(),
        EffectType.CreateStarPowerEffect => new CreateStarPowerEffect(),
        EffectType.CollectStarPowerEffect => new CollectStarPowerEffect(),
        EffectType.SkillCdEffect => new SkillCdEffect(),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "The tables know no such effect."),
    };

    public string GetEffectName(EffectType type) => s_aEffectNames[(int)type];
    public string GetEffectNameByIndex(int index) => s_aEffectNames[index];
}
