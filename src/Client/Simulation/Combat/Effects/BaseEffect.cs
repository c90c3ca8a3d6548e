using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// One thing that an action does to whom it reaches. Its owner, a projectile or an aura, makes it once and lets it happen
/// again and again.
/// </summary>
public abstract partial class BaseEffect
{
    public EffectType Type;
    public EffectMeta MetaEffect = null!;
    public ActionMeta MetaAction = null!;
    public ProjectileMeta MetaProjectile = null!;

    /// <summary>Whose skill it is.</summary>
    public Role TriggerRole = null!;

    /// <summary>Of the skill, as <see cref="SkillOpType"/>; -1 for those without a button.</summary>
    public int skillOpType;
    public int sequenceID;
    public int actionID;

    /// <summary>The owner's own: what one of its effects writes, the next ones see.</summary>
    public ObjectDictionary Context = null!;

    /// <summary>What exploded; nothing when no bullet was involved.</summary>
    public BulletMeta? MetaBullet;

    /// <summary>Where it exploded, or where the caster stands.</summary>
    public FixVec3 BombCoord = FixVec3.None;

    /// <summary>Who is left after the filters, the last to be hit first.</summary>
    public readonly List<Role> Targets = new(10);

    public void SetContext(ObjectDictionary cxt) => Context = cxt;

    /// <summary>Before each execution.</summary>
    public void SetBulletParam(BulletMeta? bm, FixVec3 coord) => (MetaBullet, BombCoord) = (bm, coord);

    /// <summary>Forgets what it did last.</summary>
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

    /// <summary>Whether a strike lets it happen in this frame of its action.</summary>
    public bool CanExecute(int frame) => frame == MetaEffect.frame;

    /// <param name="targets">Whom the owner reached. The list stays as it is.</param>
    /// <param name="exeFrame">Only for the log.</param>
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
            // What a target sets off may let the owner begin anew, which forgets the others.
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

    /// <summary>Of an amount and a percentage the larger one, or the smaller; of equals the percentage when the larger is asked for, else the amount.</summary>
    protected static int Choose(int value, int percent, bool max) => Math.Abs((long)value) > Math.Abs((long)percent) == max ? value : percent;
}
