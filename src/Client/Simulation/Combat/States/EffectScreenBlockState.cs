namespace Game;

/// <summary>Covers the screen of everybody, whoever carries it.</summary>
public sealed class EffectScreenBlockState() : BaseEffectState(EffectStateType.EffectScreenBlockState);
