using System.Collections.Generic;
using System.Text;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Destroys obstacles and flattens grass. A ranged attack does this around its explosion, a melee attack around each target.
/// </summary>
public sealed class DestroyColliderEffect : BaseEffect
{
    // An explosion affects a full circle, so this direction can have any value.
    private static readonly FixVec3 face = FixVec3.UnitX;
    private readonly RangeMeta range = new() { type = RangeType.Fan, dir = 360 };
    private readonly List<RangeMeta> listRanges;

    public DestroyColliderEffect()
    {
        Type = EffectType.DestroyColliderEffect;
        listRanges = [range];
    }

    public new DestroyColliderEffectMeta MetaEffect => (DestroyColliderEffectMeta)base.MetaEffect;

    public override void Execute(List<Role>? targets, int exeFrame)
    {
        if (MetaProjectile.type == ActionProjectileType.Melee)
        {
            base.Execute(targets, exeFrame);
            return;
        }
        // The rest only applies to explosions with a constant radius. MetaBullet is null for the effects of auras. splashRadius is negative
        // if the radius is missing or given by a formula.
        if (MetaProjectile.type != ActionProjectileType.Range || MetaBullet == null || MetaBullet.splashRadius < 0) return;
        range.range = MetaBullet.splashRadius;
        destroyCollider(GameLogic.s_collision.RuinCol(BombCoord, face, listRanges, MetaEffect.value, MetaEffect.squashDuration));
    }

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        RoleModel model = role.model;
        int count = GameLogic.s_collision.RuinCol(model.coord, model.Facing, MetaProjectile.ranges, MetaEffect.value, MetaEffect.squashDuration);
        destroyCollider(count);
        Log(role, count);
    }

    private void destroyCollider(int destroyCount)
    {
        if (destroyCount <= 0) return;
        ObjectDictionary cxt = TriggerRole.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        cxt.SetInt(EventKey.RoleID, TriggerRole.id);
        cxt.SetInt(EventKey.SkillDestroyCount, destroyCount);
        GameMain.s_eventManager.Send((int)EventMessageType.RoleDestroyCollider, cxt);
    }

    private void Log(Role role, int count) => SkillLog.Write(GameLogType.Skill_ActionEffectDestroyCollider, role.id,
        $"DestroyColliderEffect.DoEffect: Trigger id: {TriggerRole.id}, Trigger name: {TriggerRole.name}, Role id: {role.id}, Role name: {role.name}, " +
        $"Coord: {role.model.coord}, Facing: {role.model.Facing}, value: {MetaEffect.value}, squashDuration{MetaEffect.squashDuration}" +
        $"Ranges: {MetaProjectile.ranges.Count}:{RangeText()}, destroyCount: {count}, Logic frame: {GameLogic.s_logicFrame}");

    private string RangeText()
    {
        StringBuilder text = new();
        foreach (RangeMeta reach in MetaProjectile.ranges) text.Append($"[w:{reach.width},h:{reach.height}]");
        return text.ToString();
    }
}
