using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// A temporary state that a skill applies to a role, such as a stun. When the state ends, its changes to the role are undone.
/// </summary>
public abstract class BaseEffectState : BaseComponent
{
    public readonly EffectStateType Type;
    public EffectStateMeta MetaEffectState = null!;
    public ActionMeta? MetaAction;
    public ProjectileMeta? MetaProjectile;
    public EffectMeta? MetaEffect;

    /// <summary>The caster of the skill that applied the state.</summary>
    public Role TriggerRole = null!;
    public int skillOpType;
    public int sequenceID;
    public int actionID;

    /// <summary>
    /// The context of the effect that applied the state. The state doesn't copy it, so it changes when the effect is executed again.
    /// </summary>
    public ObjectDictionary Context = null!;
    public BulletMeta? MetaBullet;
    public FixVec3 BombCoord = FixVec3.None;
    public List<Role>? Targets;

    public int LeftFrame;

    protected BaseEffectState(EffectStateType type)
    {
        sType = ComponentSortType.EffectState;
        id = GameIDGen.NextEffectStateID();
        Type = type;
        name = EffectStateManager.GetEffectStateName(type);
    }

    /// <summary>The affected role. Despite its non-nullable type, this is null while the state isn't active.</summary>
    public new Role owner => (Role)base.owner!;

    /// <summary>Whether the affected role can't use skills. Only for the log: the state itself closes the role's gate.</summary>
    internal virtual bool PreventsSkills => false;

    public override bool CanStack() => MetaEffectState.CanStack;
    public override bool DieRemove() => MetaEffectState.DieRemove;

    public virtual void Init(ActionMeta? am, ProjectileMeta? pm, EffectMeta? em, EffectStateMeta esm, Role trigger, int skillOpType, int sequenceID, int actionID)
    {
        MetaAction = am;
        MetaProjectile = pm;
        MetaEffect = em;
        MetaEffectState = esm;
        TriggerRole = trigger;
        this.skillOpType = skillOpType;
        this.sequenceID = sequenceID;
        this.actionID = actionID;
    }

    public virtual void SetContext(ObjectDictionary cxt) => Context = cxt;
    public virtual void SetBulletParam(BulletMeta? bm, FixVec3 coord) => (MetaBullet, BombCoord) = (bm, coord);
    public void SetTargets(List<Role>? targets) => Targets = targets;

    /// <summary>Resets the state for reuse.</summary>
    public virtual void Clear()
    {
        TriggerRole = null!;
        MetaEffectState = null!;
        MetaAction = null;
        MetaProjectile = null;
        MetaEffect = null;
        Context = null!;
        MetaBullet = null;
        Targets = null;
        actionID = -1;
        LeftFrame = 0;
        BombCoord = FixVec3.None;
    }

    public override void OnAdd()
    {
        LeftFrame = ConfigMetaUtil.EffectState_Duration(MetaEffectState, Context) + 1;
        string? animation = MetaEffectState.animation;
        if (!string.IsNullOrEmpty(animation) && (!owner.model.EnableNoInterrupt || TriggerRole.id == owner.id))
            owner.view.Try(animation, static (view, name) => view.PlaySkill(name, true, -1, 1));
        if (MetaEffectState.gfx is { } gfx) owner.view?.gfx.Try(gfx, static (effects, gfx) => effects.PlayGfx(gfx));
        SkillLog.Write(GameLogType.Skill_ActionEffectStateOnAdd, TriggerRole.id, $"BaseEffectState.OnAdd: {Names}, Logic frame: {GameLogic.s_logicFrame}");
        Change(true);
    }

    /// <summary>Counts down the remaining logic frames, and removes the state after the last one.</summary>
    public override void Simulate()
    {
        SkillLog.Write(GameLogType.Skill_ActionEffectStateFrame, TriggerRole.id,
            $"BaseEffectState.Simulate: {Names}, Left frame: {LeftFrame}, Logic frame: {GameLogic.s_logicFrame}");
        if (--LeftFrame <= 0) owner.RemoveEffectState(this);
    }

    public override void OnRemove()
    {
        SkillLog.Write(GameLogType.Skill_ActionEffectStateOnRemove, TriggerRole.id, $"BaseEffectState.OnRemove: {Names}, Logic frame: {GameLogic.s_logicFrame}");
        if (MetaEffectState.gfx is { } gfx) owner.view?.gfx.Try(gfx, static (effects, gfx) => effects.StopGfx(gfx));
        Change(false);
    }

    /// <summary>Applies the state's changes to the role if <paramref name="isHeld"/> is true, otherwise undoes them.</summary>
    protected virtual void Change(bool isHeld) { }

    /// <summary>
    /// Called if a caster applies this state again, but has already applied it to the role as often as allowed. Resets the remaining time
    /// to the constant duration from the tables. If the tables only contain a formula, the constant is 0, so the state ends.
    /// </summary>
    public virtual void UpdateLeftTime() => LeftFrame = MetaEffectState.duration;

    /// <summary>Restarts the visual effect when the role becomes visible.</summary>
    public void SetGfxVisiable(bool value)
    {
        if (value && MetaEffectState.gfx is { } gfx) owner.view?.gfx.Try(gfx, static (effects, gfx) => effects.GetGfxPts(gfx)?.Restart());
    }

    /// <summary>Describes the state for the log.</summary>
    protected string Names =>
        $"Trigger Role id: {TriggerRole.id}, Trigger Role name: {TriggerRole.name}, Action id: {actionID}, " +
        $"Target Role id: {owner.id}, Target Role name: {owner.name}, Effect state type: {Type}";
}
