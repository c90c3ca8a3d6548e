using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>Carries the effects of an action to whom they reach: when and whom, its kinds decide.</summary>
public abstract class Projectile : BaseData
{
    public readonly ActionProjectileType type;
    public ActionMeta metaAction = null!;
    public ProjectileMeta metaProjectile = null!;

    /// <summary>Whose skill it is.</summary>
    public Role triggerRole = null!;
    public int skillOpType;
    public int sequenceID;
    public int actionID;

    /// <summary>Told when it has ended.</summary>
    public Action<Projectile>? cb_Recovery;

    /// <summary>What was known when it was launched. All its effects share it.</summary>
    public readonly ObjectDictionary context = new();
    public readonly List<BaseEffect> listEffects = [];

    /// <summary>How many logic frames it has done.</summary>
    public int currentFrame;
    public readonly List<Role> listTargets = [];

    protected Projectile(ActionProjectileType type)
    {
        id = GameIDGen.NextProjectileID();
        name = type.ToString();
        this.type = type;
    }

    /// <summary>Ends it. The next use of its action may take it again.</summary>
    public void Destroy()
    {
        GameLogic.s_projectiles.Remove(this);
        cb_Recovery?.Invoke(this);
    }

    public virtual void Clear()
    {
        foreach (BaseEffect effect in listEffects) effect.Clear();
        currentFrame = 0;
        listTargets.Clear();
    }

    public virtual void Init(ActionMeta am, ProjectileMeta pm, Role trigger, int skillOpType, int sequenceID, int actionID)
    {
        (metaAction, metaProjectile, triggerRole) = (am, pm, trigger);
        (this.skillOpType, this.sequenceID, this.actionID) = (skillOpType, sequenceID, actionID);
        foreach (EffectMeta em in am.effects)
        {
            BaseEffect effect = GameMain.s_effects.CreateEffect(em.type);
            effect.Init(am, pm, em, trigger, skillOpType, sequenceID, actionID);
            listEffects.Add(effect);
        }
    }

    /// <summary>Copies what is known of the use.</summary>
    public void SetContext(ObjectDictionary cxt)
    {
        context.Clear();
        GameUtil.CopyFromTo(cxt, context);
        foreach (BaseEffect effect in listEffects) effect.SetContext(context);
    }

    /// <summary>Launches it.</summary>
    /// <param name="bExeOnce">It does its first frame at once.</param>
    public virtual void DoProjectile(bool bExeOnce)
    {
        Clear();
        GameLogic.s_projectiles.Add(this);
        if (bExeOnce) Simulate();
    }

    public virtual void Simulate() => currentFrame++;

    public virtual bool CanComplete() => false;
}
