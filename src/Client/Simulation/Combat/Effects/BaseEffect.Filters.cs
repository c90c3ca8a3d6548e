using System.Text;

namespace Game;

// Selects the effect's targets among the roles in range. All clients must select the same targets in the same order, and draw the same
// random numbers. Otherwise, they desync.
public abstract partial class BaseEffect
{
    protected void Filters()
    {
        LogTargets("Before");
        filterByCondition();
        filterByDefault();
        filterByAttackType();
        filterByPR();
        LogTargets("After");
    }

    private void filterByCondition()
    {
        foreach (FilterMeta filter in MetaEffect.filters) GameMain.s_filters.DoFilter(filter, Context, TriggerRole, Targets);
    }

    private void filterByDefault()
    {
        for (int i = Targets.Count - 1; i >= 0; i--)
        {
            if (!IsReached(Targets[i])) Targets.RemoveAt(i);
        }
    }

    private bool IsReached(Role role)
    {
        RoleModel model = role.model;
        if (!model.Alive || !role.IsInBattle) return false;
        // A protected role can only be hit by itself. Exception: if another role has thrown it into the air, that role can also hit it
        // until it lands.
        if ((model.EnableUnEffect || model.EnableInvincible) && role != TriggerRole) return model.triggerBounceRole == TriggerRole;
        if (model.terrainInfo.type == AreaTerrainType.HighLand != (TriggerRole.model.terrainInfo.type == AreaTerrainType.HighLand)) return false;
        return !model.HasState(StateType.Hole);
    }

    /// <summary>
    /// If the effect can only hit a single target and the action has a locking range, keeps only the action's preferred target within that
    /// range.
    /// </summary>
    private void filterByAttackType()
    {
        if (!MetaEffect.isSingle || MetaAction.lockingRange <= 0) return;
        Selector.Source(Targets, true);
        Selector.MaxRange(TriggerRole.model.coord, MetaAction.lockingRange);
        Selector.Favorite(TriggerRole, MetaAction.favorite, false);
        Selector.Visiable();
        Selector.GetSelectedTo(Targets);
    }

    private void filterByPR()
    {
        if (MetaEffect.pr == -1) return;
        for (int i = Targets.Count - 1; i >= 0; i--)
        {
            int roll = MathUtil.Random(0, 100, RandomType.Skill_BaseEffect_FilterByPR, WorldObjectType.Role, TriggerRole.id);
            if (roll >= MetaEffect.pr) Targets.RemoveAt(i);
        }
    }

    private void LogTargets(string when) => SkillLog.Write(GameLogType.Skill_ActionEffectTarget, TriggerRole.id,
        $"BaseEffect.Filters: {when}: Trigger Role id: {TriggerRole.id}, Trigger Role name: {TriggerRole.name}, Action id: {actionID}, " +
        $"Effect type: {Type}, Targets count: {Targets.Count}, Targets: {TargetText()}, Logic frame: {GameLogic.s_logicFrame}");

    private string TargetText()
    {
        StringBuilder text = new();
        foreach (Role role in Targets) text.Append($"[id:{role.id}, name:{role.name}]");
        return text.ToString();
    }

    /// <param name="target">The role that was just hit, or null at the start of the effect.</param>
    private void LogEffect(int exeFrame, Role? target) => SkillLog.Write(GameLogType.Skill_ActionEffect, TriggerRole.id,
        $"BaseEffect.DoEffect: Trigger Role id: {TriggerRole.id}, Trigger Role name: {TriggerRole.name}, Action id: {actionID}, " +
        $"Effect type: {Type}, Effect id: {MetaEffect.id}, Effect name: {MetaEffect.name}, Frame: {exeFrame}, " +
        $"{(target == null ? $"Targets count: {Targets.Count}" : $"Target Role id: {target.id}, Target Role name: {target.name}")}, " +
        $"Logic frame: {GameLogic.s_logicFrame}");
}
