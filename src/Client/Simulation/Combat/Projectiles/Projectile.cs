using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>Applies an action's effects to its targets, either directly in a melee attack or through bullets.</summary>
public abstract class Projectile : BaseData
{
    public readonly ActionProjectileType type;
    public ActionMeta metaAction = null!;
    public ProjectileMeta metaProjectile = null!;

    /// <summary>The role that used the skill.</summary>
    public Role triggerRole = null!;
    public int skillOpType;
    public int sequenceID;
    public int actionID;

    /// <summary>Called when the projectile has ended, to return it to its pool.</summary>
    public Action<Projectile>? cb_Recovery;

    /// <summary>The skill's event parameters, copied at launch and shared by all effects of the projectile.</summary>
    public readonly ObjectDictionary context = new();
    public readonly List<BaseEffect> listEffects = [];

    /// <summary>Logic frames simulated since the projectile was launched.</summary>
    public int currentFrame;
    public readonly List<Role> listTargets = [];

    protected Projectile(ActionProjectileType type)
    {
        id = GameIDGen.NextProjectileID();
        name = type.ToString();
        this.type = type;
    }

    /// <summary>Ends the projectile and notifies its action, which may reuse the object later.</summary>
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

    /// <summary>Copies the skill's context, because the skill may change it while the projectile is still active.</summary>
    public void SetContext(ObjectDictionary cxt)
    {
        context.Clear();
        GameUtil.CopyFromTo(cxt, context);
        foreach (BaseEffect effect in listEffects) effect.SetContext(context);
    }

    /// <summary>Launches the projectile.</summary>
    /// <param name="bExeOnce">Whether to simulate its first logic frame immediately.</param>
    public virtual void DoProjectile(bool bExeOnce)
    {
        Clear();
        GameLogic.s_projectiles.Add(this);
        if (bExeOnce) Simulate();
    }

    public virtual void Simulate() => currentFrame++;

    public virtual bool CanComplete() => false;
}
