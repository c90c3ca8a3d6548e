using System;
using System.Linq;

namespace Game;

/// <summary>Keeps the states that effects lay on roles.</summary>
public sealed class EffectStateManager
{
    /// <summary>By which skills name them.</summary>
    public static readonly string[] s_aEffectStateNames =
        [.. Enum.GetNames<EffectStateType>().Where(static name => name.StartsWith("Effect")).Select(static name => name["Effect".Length..])];

    public static string GetEffectStateName(EffectStateType type) => s_aEffectStateNames[(int)type];

    public void Init() { }
    public void Destroy() { }

    /// <summary>Takes one back that has ended.</summary>
    public void DestroyEffectState(BaseEffectState state) { }
}
