using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>An aura around the affected role. Periodically applies its effects to roles in range, as if the caster had hit them.</summary>
public sealed class EffectAuraState() : BaseEffectState(EffectStateType.EffectAuraState)
{
    /// <summary>
    /// The aura's effects. A pooled state keeps them, so it can only be reused for an aura with the same types of effects.
    /// </summary>
    public readonly List<BaseEffect> listEffects = [];
    public readonly List<Role> applyTargets = [];

    /// <summary>Maps role ids to the value of <see cref="tick"/> at which the aura last affected the role.</summary>
    public readonly Dictionary<int, int> applyedTargets = [];

    /// <summary>Logic frames since the aura started.</summary>
    public int tick;

    /// <summary>Logic frames until the effects are executed again.</summary>
    public int tickCD;

    // Incremented whenever the state ends. Used to detect that one of the aura's own effects has ended it.
    private int _ends;

    public new EffectAuraStateMeta MetaEffectState => (EffectAuraStateMeta)base.MetaEffectState;

    /// <summary>Returns whether this state's effects have the same types as the given ones, in the same order.</summary>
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

    public override void OnAdd()
    {
        base.OnAdd();
        Forget();
        NameRoles();
    }

    /// <summary>Stores the caster and the carrier in the context, for conditions and filters.</summary>
    private void NameRoles()
    {
        Context.SetInt(EventKey.RoleStateTriggerID, TriggerRole.id);
        Context.SetInt(EventKey.RoleStateTargetID, owner.id);
    }

    public override void OnRemove()
    {
        Context.Remove(EventKey.RoleStateTriggerID);
        Context.Remove(EventKey.RoleStateTargetID);
        base.OnRemove();
        Forget();
        _ends++;
    }

    private void Forget()
    {
        tick = 0;
        tickCD = 0;
        applyTargets.Clear();
        applyedTargets.Clear();
    }

    public override void Simulate()
    {
        base.Simulate();
        if (LeftFrame < 1) return;
        tick++;
        if (--tickCD > 0) return;
        tickCD = MetaEffectState.cd;
        FindTargets();
        applyEffect(applyTargets);
    }

    /// <summary>
    /// Finds the living roles within the aura's radius, except for those that the aura has already affected within the configured interval.
    /// </summary>
    private void FindTargets()
    {
        applyTargets.Clear();
        if (MetaEffectState.radius == Fix.None) return;
        Selector.Source(GameLogic.s_roles.All(), true);
        Selector.MaxRange(owner.model.Coord, MetaEffectState.radius);
        foreach (Role role in Selector.GetSelectedRaw())
        {
            if (canApplyEffect(role)) applyTargets.Add(role);
        }
    }

    public bool canApplyEffect(Role target) => !applyedTargets.TryGetValue(target.id, out int last) || tick - last >= MetaEffectState.interval;

    public void applyEffect(List<Role> targets)
    {
        SkillLog.Write(GameLogType.Skill_ActionEffectStateAura, TriggerRole.id,
            $"EffectAuraState.applyEffect: {Names}, Targets count: {targets.Count}, tick: {tick}, Logic frame: {GameLogic.s_logicFrame}");
        if (targets.Count == 0) return;
        // An effect that applies auras to several roles shares one context with all of them, so another aura may have changed it.
        NameRoles();
        int ends = _ends;
        foreach (BaseEffect effect in listEffects)
        {
            effect.SetBulletParam(null, TriggerRole.model.Coord);
            effect.Execute(targets, tick);
            if (ends != _ends) return;
            SkillLog.Write(GameLogType.Skill_ActionEffectStateAura, TriggerRole.id,
                $"EffectAuraState.applyEffect: {Names}, Effect type: {effect.Type}, Logic frame: {GameLogic.s_logicFrame}");
        }
        foreach (Role target in targets) applyedTargets[target.id] = tick;
    }
}
