using System;
using System.Collections.Generic;
using System.Linq;

namespace Game;

/// <summary>Selects a pooled state that can be reused with the given configuration. Returns null if there is none.</summary>
public delegate BaseEffectState? CallBack_findByType(List<BaseEffectState> list, EffectStateMeta esm);

/// <summary>An object pool for effect states.</summary>
public sealed class EffectStateManager
{
    /// <summary>The names that config tables use for the state types, indexed by <see cref="EffectStateType"/>.</summary>
    public static readonly string[] s_aEffectStateNames =
        [.. Enum.GetNames<EffectStateType>().Where(static name => name.StartsWith("Effect")).Select(static name => name["Effect".Length..])];

    /// <summary>The number of states of each type that are created at the start of a battle.</summary>
    public const int poolCount = 20;

    public readonly Dictionary<EffectStateType, List<BaseEffectState>> mapActives = [];
    public readonly Dictionary<EffectStateType, List<BaseEffectState>> mapFrees = [];

    private static readonly Dictionary<EffectStateType, CallBack_findByType> mapFindActions = new()
    {
        [EffectStateType.EffectAuraState] = CallBack_find_EffectAuraState,
    };

    public static string GetEffectStateName(EffectStateType type) => s_aEffectStateNames[(int)type];
    public static string GetEffectStateNameByIndex(int index) => s_aEffectStateNames[index];

    /// <summary>Fills the pool at the start of the game, and logs all types of states.</summary>
    public void Init()
    {
        Fill();
        for (EffectStateType type = 0; type < EffectStateType.Count; type++)
            GameUtil.LogInfo($"EffectStateManager.createEffectState: Effect State Type: {type}, Value: {(int)type}", GameUtil.CHANNEL_SKILL, true);
    }

    /// <summary>Fills the pool for a new battle.</summary>
    internal void Fill()
    {
        for (EffectStateType type = 0; type < EffectStateType.Count; type++)
        {
            List<BaseEffectState> frees = new(poolCount);
            for (int i = 0; i < poolCount; i++) frees.Add(createEffectState(type));
            mapFrees[type] = frees;
            mapActives[type] = [];
        }
    }

    /// <summary>Gets a state from the pool and sets its properties. Returns null if the type doesn't exist.</summary>
    public BaseEffectState? CreateEffectState(ActionMeta? am, ProjectileMeta? pm, EffectMeta? em, EffectStateMeta esm, Role trigger, int skillOpType, int sequenceID, int actionID)
    {
        if (!mapFrees.TryGetValue(esm.type, out List<BaseEffectState>? frees))
        {
            GameUtil.LogError($"EffectStateManager.CreateEffectState: Can not find Effect state type: {esm.type}", GameUtil.CHANNEL_SKILL, true);
            return null;
        }
        BaseEffectState? state = mapFindActions.TryGetValue(esm.type, out CallBack_findByType? find) ? find(frees, esm) : frees.Count > 0 ? frees[0] : null;
        if (state == null) state = createEffectState(esm.type);
        else frees.Remove(state);
        mapActives[esm.type].Add(state);
        state.Init(am, pm, em, esm, trigger, skillOpType, sequenceID, actionID);
        return state;
    }

    /// <summary>Puts a state back into the pool after it has ended.</summary>
    public void DestroyEffectState(BaseEffectState target)
    {
        target.Clear();
        if (mapActives.TryGetValue(target.Type, out List<BaseEffectState>? actives) && actives.Remove(target)) mapFrees[target.Type].Add(target);
    }

    // Prefer an aura that already has the required effects. Otherwise, use one that has no effects yet.
    private static BaseEffectState? CallBack_find_EffectAuraState(List<BaseEffectState> list, EffectStateMeta esm)
    {
        List<EffectMeta> effects = ((EffectAuraStateMeta)esm).effects;
        BaseEffectState? unused = null;
        foreach (BaseEffectState state in list)
        {
            var aura = (EffectAuraState)state;
            if (aura.listEffects.Count == 0) unused ??= aura;
            else if (aura.Fits(effects)) return aura;
        }
        return unused;
    }

    private static BaseEffectState createEffectState(EffectStateType type) =>
        (BaseEffectState?)Kinds<EffectStateType>.Find((int)type)?.NewThing() ?? throw new ArgumentOutOfRangeException(nameof(type), type, "The tables know no such state.");
}
