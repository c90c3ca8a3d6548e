using System;
using System.Text;

namespace Game;

/// <summary>
/// A melee attack. Each effect is executed once, in its configured logic frame, on the roles that are in range at that time.
/// </summary>
public sealed class Melee() : Projectile(ActionProjectileType.Melee)
{
    /// <summary>The logic frame in which the last effect is executed, counted from the start of the attack.</summary>
    public int effectExeMaxFrame;

    public override void Init(ActionMeta am, ProjectileMeta pm, Role trigger, int skillOpType, int sequenceID, int actionID)
    {
        base.Init(am, pm, trigger, skillOpType, sequenceID, actionID);
        foreach (EffectMeta effect in am.effects) effectExeMaxFrame = Math.Max(effectExeMaxFrame, effect.frame);
    }

    public override void Simulate()
    {
        base.Simulate();
        if (CanComplete())
        {
            Destroy();
            return;
        }
        // Copy currentFrame. An effect may end this attack and start a new one, which reuses this object and resets currentFrame.
        int frame = currentFrame;
        foreach (BaseEffect effect in listEffects)
        {
            if (!effect.CanExecute(frame)) continue;
            selectTargets(effect);
            effect.SetBulletParam(null, triggerRole.model.coord);
            effect.Execute(listTargets, frame);
        }
    }

    public override bool CanComplete() => !triggerRole.model.Alive || !triggerRole.IsInBattle || currentFrame > effectExeMaxFrame;

    /// <summary>Selects all roles in range, including friends and the caster. The effect's filters then remove some of them.</summary>
    private void selectTargets(BaseEffect effect)
    {
        RoleModel caster = triggerRole.model;
        Log(GameLogType.Skill_MeleeSelectorBegin, "Begin", effect);
        Selector.MeleeSelector(caster.coord, caster.Facing, metaProjectile, context, listTargets, triggerRole.view == null ? null : triggerRole);
        Log(GameLogType.Skill_MeleeSelectorEnd, "End", effect);
    }

    private void Log(GameLogType kind, string moment, BaseEffect effect)
    {
        RoleModel caster = triggerRole.model;
        SkillLog.Write(kind, triggerRole.id,
            $"Melee.selectTargets: {moment}: Role id: {triggerRole.id}, Role name: {triggerRole.name}, Role pos: {caster.coord}, Role dir: {caster.Facing}, " +
            $"Effect type: {effect.Type}{(moment == "End" ? TargetText() : "")}, Melee frame: {currentFrame}, Logic frame: {GameLogic.s_logicFrame}");
    }

    private string TargetText()
    {
        if (listTargets.Count == 0) return "";
        StringBuilder text = new(", Targets: ");
        foreach (Role role in listTargets) text.Append($"[{role.id},{role.name}]");
        return text.ToString();
    }
}
