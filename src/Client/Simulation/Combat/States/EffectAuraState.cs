using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>Lets effects happen around the role that carries it, again and again, on behalf of the one who laid it.</summary>
public sealed class EffectAuraState() : BaseEffectState(EffectStateType.EffectAuraState)
{
    /// <summary>Stay with it: it serves only rows that have the same ones.</summary>
    public readonly List<BaseEffect> listEffects = [];
    public readonly List<Role> applyTargets = [];

    /// <summary>When each role was reached last, by its id.</summary>
    public readonly Dictionary<int, int> applyedTargets = [];

    /// <summary>How many frames it has lasted.</summary>
    public int tick;

    /// <summary>Frames until it reaches out again.</summary>
    public int tickCD;

    public new EffectAuraStateMeta MetaEffectState => (EffectAuraStateMeta)base.MetaEffectState;

    /// <summary>Whether its effects are of the kinds that a row asks for, in that order.</summary>
    public bool Fits(List<EffectMeta> effects)
    {
        if (listEffects.Count != effects.Count) return false;
        for (int i = 0; i < effects.Count; i++)
        {
            if (listEffects[i].Type != effects[i].type) return false;
        }
        return true;
    }

    public override void Init(ActionMeta? am, ProjectileMeta? pm, EffectMeta? em, EffectStateMeta esm, Role trigger, int skillOpType, int sequenceID, int actionID)
    {
        base.Init(am, pm, em, esm, trigger, skillOpType, sequenceID, actionID);
        List<EffectMeta> effects = MetaEffectState.effects;
        bool isNew = listEffects.Count == 0;
        for (int i = 0; i < effects.Count; i++)
        {
            if (isNew) listEffects.Add(GameMain.s_effects.CreateEffect(effects[i].type));
            listEffects[i].Init(am!, pm!, effects[i], trigger, skillOpType, sequenceID, actionID);
        }
    }

    public override void SetContext(ObjectDictionary cxt)
    {
        base.SetContext(cxt);
        foreach (BaseEffect effect in listEffects) effect.SetContext(cxt);
    }

    public override void SetBulletParam(BulletMeta? bm, FixVec3 coord)
    {
        base.SetBulletParam(bm, coord);
        foreach (BaseEffect effect in listEffects) effect.SetBulletParam(bm, coord);
    }

    public override void Clear()
    {
        base.Clear();
        foreach (BaseEffect effect in listEffects) effect.Clear();
    }
}
