using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// An effect of a skill's action, such as damage or a knockback. It belongs to a projectile or an aura, which creates it once and can
/// execute it many times.
/// </summary>
public abstract partial class BaseEffect
{
    public EffectType Type;
    public EffectMeta MetaEffect = null!;
    public ActionMeta MetaAction = null!;
    public ProjectileMeta MetaProjectile = null!;

    /// <summary>The caster.</summary>
    public Role TriggerRole = null!;

    /// <summary>The skill's slot (a <see cref="SkillOpType"/>), or -1 if it has none.</summary>
    public int skillOpType;
    public int sequenceID;
    public int actionID;

    /// <summary>
    /// Values that all effects of the same projectile or aura share. Each effect can read the values that previous effects have written.
    /// </summary>
    public ObjectDictionary Context = null!;

    /// <summary>The configuration of the bullet that exploded, or null if the effect wasn't caused by a bullet.</summary>
    public BulletMeta? MetaBullet;

    /// <summary>The position where the bullet exploded, or the caster's position if there is no bullet. Set before each execution.</summary>
    public FixVec3 BombCoord = FixVec3.None;

    /// <summary>The targets that remain after filtering. The effect is applied to them in reverse order.</summary>
    public readonly List<Role> Targets = new(10);

    public void SetContext(ObjectDictionary cxt) => Context = cxt;

    /// <summary>Sets the bullet and the position for the next execution.</summary>
    public void SetBulletParam(BulletMeta? bm, FixVec3 coord) => (MetaBullet, BombCoord) = (bm, coord);

    /// <summary>Clears the data of the previous execution.</summary>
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

    /// <summary>Returns whether a melee attack executes this effect in the given logic frame.</summary>
    /// <param name="frame">Logic frames since the attack started.</param>
    public bool CanExecute(int frame) => frame == MetaEffect.frame;

    /// <summary>Filters the targets and applies the effect to them.</summary>
    /// <param name="targets">The roles in range. The list isn't changed.</param>
    /// <param name="exeFrame">The logic frame in which the effect is applied. Only used for log messages.</param>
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
            // Hitting a target can start another skill, which may execute this effect again and thereby clear the list.
            if (i >= Targets.Count) continue;
            Role target = Targets[i];
            Context[EventKey.RoleTarget] = target;
            if (target.id != TriggerRole.id) TriggerRole.model.EnterFight();
            // A listener of an earlier event may have killed or removed the target.
            if (target is not { IsInBattle: true, model.Alive: true }) continue;
            DoEffect(target);
            LogEffect(exeFrame, target);
        }
    }

    public virtual void DoEffect(Role role)
    {
        if (!string.IsNullOrEmpty(MetaEffect.animation) && (!role.model.EnableNoInterrupt || role.id == TriggerRole.id))
            role.view.Try(MetaEffect.animation, static (view, name) => view.PlaySkill(name, true, -1, 1));
    }

    /// <summary>Chooses between an effect's fixed value and the value that was calculated from its percentage.</summary>
    /// <param name="max">True to return the value that is farther from 0, false to return the one that is nearer.</param>
    protected static int Choose(int value, int percent, bool max) => Math.Abs((long)value) > Math.Abs((long)percent) == max ? value : percent;
}
