using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// An effect of a skill's action, such as damage or a knockback. Created once by its owner, a projectile or an aura, and executed
/// repeatedly.
/// </summary>
public abstract partial class BaseEffect
{
    public EffectType Type;
    public EffectMeta MetaEffect = null!;
    public ActionMeta MetaAction = null!;
    public ProjectileMeta MetaProjectile = null!;

    /// <summary>The caster.</summary>
    public Role TriggerRole = null!;

    /// <summary>The skill's button (a <see cref="SkillOpType"/>), or -1 if it has none.</summary>
    public int skillOpType;
    public int sequenceID;
    public int actionID;

    /// <summary>The owner's context, shared by all its effects: values written by one are visible to the next.</summary>
    public ObjectDictionary Context = null!;

    /// <summary>The bullet that exploded, or null if there is none.</summary>
    public BulletMeta? MetaBullet;

    /// <summary>The explosion's position, or the caster's if there is no bullet.</summary>
    public FixVec3 BombCoord = FixVec3.None;

    /// <summary>The targets after filtering, in reverse order of being hit.</summary>
    public readonly List<Role> Targets = new(10);

    public void SetContext(ObjectDictionary cxt) => Context = cxt;

    /// <summary>Sets the explosion. Call it before each execution.</summary>
    public void SetBulletParam(BulletMeta? bm, FixVec3 coord) => (MetaBullet, BombCoord) = (bm, coord);

    /// <summary>Resets the state of the last execution.</summary>
    public virtual void Clear()
    {
        MetaBullet = null;
        BombCoord = FixVec3.None;
        Targets.Clear();
    }

    public void Init(ActionMeta am, ProjectileMeta pm, EffectMeta em, Role trigger, int skillOpType, int sequenceID, int actionID)
    {
        MetaAction = am;
        MetaProjectile = pm;
        MetaEffect = em;
        TriggerRole = trigger;
        this.skillOpType = skillOpType;
        this.sequenceID = sequenceID;
        this.actionID = actionID;
    }

    /// <summary>Returns whether a melee action executes the effect in this logic frame of the action.</summary>
    public bool CanExecute(int frame) => frame == MetaEffect.frame;

    /// <summary>Filters the targets and applies the effect to them.</summary>
    /// <param name="targets">The roles in range. The list isn't changed.</param>
    /// <param name="exeFrame">The action's logic frame, for the log.</param>
    public virtual void Execute(List<Role>? targets, int exeFrame)
    {
        (BulletMeta? bullet, FixVec3 coord) = (MetaBullet, BombCoord);
        Clear();
        (MetaBullet, BombCoord) = (bullet, coord);
        if (targets != null) Targets.AddRange(targets);
        Filters();
        DoEffect(exeFrame);
    }

    public virtual void DoEffect(int exeFrame)
    {
        LogEffect(exeFrame, null);
        Context.SetInt(EventKey.RoleTargetCount, Targets.Count);
        for (int i = Targets.Count - 1; i >= 0; i--)
        {
            // Hitting a target may trigger something that restarts this effect, which clears the remaining targets.
            if (i >= Targets.Count) continue;
            Role target = Targets[i];
            Context[EventKey.RoleTarget] = target;
            if (target.id != TriggerRole.id) TriggerRole.model.EnterFight();
            DoEffect(target);
            LogEffect(exeFrame, target);
        }
    }

    public virtual void DoEffect(Role role)
    {
        if (!string.IsNullOrEmpty(MetaEffect.animation) && (!role.model.EnableNoInterrupt || role.id == TriggerRole.id))
            role.view.Try(MetaEffect.animation, static (view, name) => view.PlaySkill(name, true, -1, 1));
    }

    /// <summary>
    /// Returns the larger or the smaller (by magnitude) of an absolute value and one calculated from a percentage. If they are equal,
    /// returns the percentage's when looking for the larger, and the absolute one otherwise.
    /// </summary>
    protected static int Choose(int value, int percent, bool max) => Math.Abs((long)value) > Math.Abs((long)percent) == max ? value : percent;
}
