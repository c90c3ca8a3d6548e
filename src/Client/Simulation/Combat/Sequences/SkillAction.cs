using System;
using System.Collections.Generic;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

/// <summary>
/// One step of a skill. While it runs, it may restrict the caster's controls and turn the caster toward a target. Its effects are delivered
/// by a projectile, which may outlive the action.
/// </summary>
public sealed class SkillAction : BaseAction
{
    public readonly SkillBaseMeta metaSkill;
    public readonly Role triggerRole;

    /// <summary>The projectile that was launched when the action last started.</summary>
    public Projectile? curProjectile;

    /// <summary>The number of projectiles that are created in advance, so that using a skill repeatedly doesn't allocate.</summary>
    public int poolProjectileNum = 5;
    public readonly List<Projectile> listActives;
    public readonly List<Projectile> listFrees;

    public bool isPlaySkill;

    /// <summary>Whether to set an animator trigger when the skill ends. The trigger has the same name as this action's animation.</summary>
    public bool isSetTrigger;
    public bool isActiveSkill;

    private readonly Action<Projectile> _recovery;

    public SkillAction(Role trigger, ActionMeta am, SkillBaseMeta sm) : base(am)
    {
        id = am.id;
        name = am.name;
        metaSkill = sm;
        triggerRole = trigger;
        listActives = new(poolProjectileNum);
        listFrees = new(poolProjectileNum);
        _recovery = recovery;
    }

    private bool LimitsTurns => metaAction is { canRotate: true, sensitivity: >= 1 and <= 179 };

    public override void Init(ObjectDictionary cxt, int skillOpType, int sequenceID)
    {
        base.Init(cxt, skillOpType, sequenceID);
        for (int i = 0; i < poolProjectileNum; i++) listFrees.Add(newProjectile());
        isSetTrigger = false;
        if (metaAction.isLastAction && !string.IsNullOrEmpty(metaAction.animation))
            triggerRole.view?.animator.Try(this, static (animator, action) => action.isSetTrigger = animator.HasAnimParam(action.metaAction.animation!, AnimatorParameterKind.Trigger));
        isActiveSkill = GameDefine.IsActiveSkill(metaSkill.type);
    }

    private Projectile newProjectile()
    {
        Projectile projectile = GameLogic.s_projectiles.CreateProjectile(metaAction.type);
        projectile.Init(metaAction, metaProjectile, triggerRole, skillOpType, sequenceID, id);
        projectile.cb_Recovery = _recovery;
        return projectile;
    }

    private Projectile getProjectile()
    {
        Projectile projectile;
        if (listFrees.Count > 0)
        {
            projectile = listFrees[0];
            listFrees.RemoveAt(0);
        }
        else projectile = newProjectile();
        listActives.Add(projectile);
        LogPool(GameLogType.Skill_ActionProjectileGet, "getProjectile", projectile);
        return projectile;
    }

    /// <summary>
    /// Returns a projectile to the pool if it has ended. Otherwise does nothing: the projectile is returned later, when it ends.
    /// </summary>
    private void recovery(Projectile? projectile)
    {
        if (projectile == null || GameLogic.s_projectiles.Has(projectile.id) || listFrees.Contains(projectile)) return;
        listActives.Remove(projectile);
        listFrees.Add(projectile);
        LogPool(GameLogType.Skill_ActionProjectileRecovery, "recovery", projectile);
    }

    private void LogPool(GameLogType kind, string operation, Projectile projectile) => SkillLog.Write(kind, triggerRole.id,
        $"SkillAction.{operation}: Role id: {triggerRole.id}, Role name: {triggerRole.name}, Action id: {id}, Action name: {name}, " +
        $"Projectile id: {projectile.id}, Projectile type: {projectile.type}, Pool free count: {listFrees.Count}, " +
        $"Pool active count: {listActives.Count}, Logic frame: {GameLogic.s_logicFrame}");

    public override void Start(bool bExeOnce)
    {
        base.Start(bExeOnce);
        isPlaySkill = false;
        if (isActiveSkill) HoldControls(true);
        if (metaAction.lockingRange > 0) lockToFavorite();
        if (!string.IsNullOrEmpty(metaAction.animation))
        {
            triggerRole.view.Try(metaAction, static (view, action) => view.PlaySkill(action.animation!, action.animPlay, -1, 1));
            isPlaySkill = true;
        }
        Projectile projectile = curProjectile = getProjectile();
        projectile.SetContext(context);
        if (bExeOnce) Simulate();
        projectile.DoProjectile(bExeOnce);
    }

    /// <summary>Restricts the caster's controls, as configured for this action, or lifts the restrictions.</summary>
    private void HoldControls(bool isHeld)
    {
        RoleModel caster = triggerRole.model;
        if (!metaAction.canMove)
        {
            if (isHeld) caster.Angle = -1;
            caster.Hold(isHeld, metaAction.canRotate ? Gate.Move : Gate.Joystick);
        }
        else if (!metaAction.canRotate) caster.Hold(isHeld, Gate.Rotation);

        if (!LimitsTurns) return;
        caster.Hold(isHeld, Gate.RotationSensitivity);
        caster.AngleSensitivity = isHeld ? metaAction.sensitivity : 180;
    }

    /// <summary>Picks the action's preferred target from the visible roles in range, and turns the caster toward it.</summary>
    private void lockToFavorite()
    {
        Selector.Source(GameLogic.s_roles.All(), true);
        Selector.ExcludeOwn(triggerRole, metaAction.favorite);
        Selector.MaxRange(triggerRole.model.coord, metaAction.lockingRange);
        Selector.Visiable();
        if (!triggerRole.model.HasState(StateType.Grass)) Selector.NotInGrass(1);
        Selector.Favorite(triggerRole, metaAction.favorite, false);
        List<Role> chosen = Selector.GetSelectedRaw();
        if (chosen.Count > 0) triggerRole.FaceTo(chosen[0]);
    }

    /// <summary>Ends the action. Its projectile stays active.</summary>
    public override void Complete()
    {
        if (!isStart) return;
        if (isActiveSkill) HoldControls(false);
        base.Complete();
    }

    /// <summary>Called when the whole skill has ended. Returns the action's projectile to the pool, unless it is still active.</summary>
    public override void Clear()
    {
        recovery(curProjectile);
        curProjectile = null;
    }

    /// <summary>Destroys the action's newest projectile.</summary>
    public void DestroyProjectile()
    {
        curProjectile?.Destroy();
        curProjectile = null;
    }

    protected override void DoSimulate()
    {
        if (isComplete) return;
#pragma warning disable RS0030 // Visual only.
        float time = metaAction.duration > 0 ? (float)frame / metaAction.duration : 1;
        if (isPlaySkill) triggerRole.view?.animator.Try((name: metaAction.animation!, time), static (animator, at) => animator.SetAnimTimeByName(at.name, at.time, 0));
#pragma warning restore RS0030
        SkillLog.Write(GameLogType.Skill_ActionFrame, triggerRole.id,
            $"SkillAction.DoSimulate: Role id: {triggerRole.id}, Role name: {triggerRole.name}, Act name: {name}, Act id: {id}, Act frame: {frame}, " +
            $"Act anim time: {time}, Projectile type: {metaAction.type}, Logic frame: {GameLogic.s_logicFrame}");
    }

    public override void CompleteGfx()
    {
        if (isStart) triggerRole.view.Try(static view => view.gfx?.StopCurAnim());
    }
}
