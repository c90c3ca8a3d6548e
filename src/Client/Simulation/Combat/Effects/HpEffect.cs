using QVEngine.LuaType;

namespace Game;

/// <summary>Damages or heals the targets.</summary>
public sealed class HpEffect : BaseEffect
{
    /// <summary>The event parameters of a hit. Reused for every hit, so parameters that a hit doesn't set keep their old values.</summary>
    private readonly ObjectDictionary param = new();

    /// <summary>Whether a melee attack has damaged an enemy since the effect was last started.</summary>
    private bool isGenSkillDamage;

    public HpEffect() => Type = EffectType.HpEffect;

    public new HpEffectMeta MetaEffect => (HpEffectMeta)base.MetaEffect;

    public override void Clear()
    {
        base.Clear();
        isGenSkillDamage = false;
    }

    public override void DoEffect(int exeFrame)
    {
        base.DoEffect(exeFrame);
        if (isGenSkillDamage) GameMain.s_eventManager.Send((int)EventMessageType.Skill_AJP_DamageHP, Context);
    }

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        if (Context.TryGetInt(EventKey.ContextEventID, out int eventID))
        {
            if (EventMessage.IsActiveSkillEvent(eventID)) skillAttackHandler(role);
            else rawAttackHandler(role, null);
        }
        if (MetaEffect.charge > 0) TriggerRole.model.AddCharge(MetaEffect.charge, false);
        FramerUtil.CreateFramer_Hp_RestoreTime(role, MetaEffect.restoreTime);
    }

    /// <summary>Applies the effect of a passive skill. The damage can't be avoided and isn't attributed to an attacker.</summary>
    private void rawAttackHandler(Role role, ObjectDictionary? param) => role.AddHP(caculateDamageValue(role), param);

    private void skillAttackHandler(Role role)
    {
        int roll = MathUtil.Random(0, 100, RandomType.Skill_HpEffect_CommonAttackHandler, WorldObjectType.Role, role.id);
        if (role.model.AttrHurtAvoid >= roll) return;

        CollisionPart part = CollisionUtil.CheckCollisionPart(role, TriggerRole);
        // Set this value before the damage is calculated, because the formula may use it.
        Context.SetBool(EventKey.SkillHitIsBack, part == CollisionPart.Tail);
        int value = caculateDamageValue(role);
        if (part == CollisionPart.Tail) SendHitFromBehind(role);

        param.SetInt(EventKey.RoleAttackerID, TriggerRole.id);
        param.SetEnum(EventKey.RoleVictimPart, part);
        param.SetEnum(EventKey.RoleHpNumFrameType, MetaEffect.hpNumFrameType);
        param.SetEnum(EventKey.RoleHpBarEffectType, MetaEffect.hpBarEffectType);
        role.AddHP(value, param);
        if (value >= 0) return;

        if (RoleUtil.IsNotFriend(TriggerRole, role) && MetaProjectile.type == ActionProjectileType.Melee) isGenSkillDamage = true;
        if (skillOpType >= 0) GameDataCollect.AddSkillHit(TriggerRole.id, sequenceID, skillOpType);
    }

    private void SendHitFromBehind(Role role)
    {
        ObjectDictionary cxt = TriggerRole.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        cxt.SetInt(EventKey.RoleID, TriggerRole.id);
        cxt.SetInt(EventKey.RoleAttackerID, TriggerRole.id);
        cxt.SetInt(EventKey.RoleVictimID, role.id);
        GameMain.s_eventManager.Send((int)EventMessageType.RoleHurtTheKey, cxt);
    }

    /// <summary>Returns the change in HP. Damage, which is negative, also depends on the bonuses of the caster and the target.</summary>
    private int caculateDamageValue(Role role)
    {
        int delta = caculateDelta(role);
        if (delta >= 0) return delta;
        return RoleModel.Raised(RoleModel.Raised(delta, TriggerRole.model.AttrSkillDamageBonus), role.model.AttrHurtBonus);
    }

    private int caculateDelta(Role role)
    {
        int value = caculateDeltaByValue(), percent = caculateDeltaByPercent(role);
        return percent == 0 && !MetaEffect.max ? value : Choose(value, percent, MetaEffect.max);
    }

    private int caculateDeltaByValue() => ConfigMetaUtil.HpEffect_Value(MetaEffect, Context);

    private int caculateDeltaByPercent(Role role)
    {
        RoleModel model = role.model;
        return MetaEffect.percent * MetaEffect.percentType switch
        {
            PercentType.Max => model.MaxHP,
            PercentType.Cur => model.Hp,
            PercentType.Lose => model.MaxHP - model.Hp,
            _ => 0,
        } / Fix.IR;
    }
}
