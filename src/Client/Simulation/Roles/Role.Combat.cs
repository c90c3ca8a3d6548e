using System;
using QVEngine.LuaType;

namespace Game;

// Damage, healing, death and respawning.
public partial class Role
{
    /// <summary>Number of logic frames for which a role stumbles after a hit from behind.</summary>
    private const int TailHitFrames = 7;

    private Action? _endTailHit;

    /// <summary>The number of running calls of <see cref="AddHP"/>. Its events can cause further damage.</summary>
    private int _hits;

    /// <summary>
    /// Damages or heals the role, and raises the corresponding events. Also affects invincible roles, so the caller must exclude them.
    /// </summary>
    /// <param name="value">The change in HP; negative for damage.</param>
    /// <param name="param">Contains the cause of the damage: an attacking role, food, the poison zone or water.</param>
    public void AddHP(int value, ObjectDictionary? param)
    {
        if (model.Hp > 0)
        {
            _hits++;
            try
            {
                ChangeHP(value, param);
            }
            finally
            {
                _hits--;
            }
        }
        // If a listener of a hit's events kills the role, wait until that hit has been dealt with. Otherwise, it would count for the next
        // life.
        if (_hits > 0) return;
        // Don't start the same death twice. If a death is postponed, the role enters the dead state at once, but Alive stays true until the
        // death takes place.
        if (model.Hp <= 0 && model.Alive && !model.HasState(StateType.Dead)) model.StartDead();
    }

    private void ChangeHP(int value, ObjectDictionary? param)
    {
        // Read the cause of the HP change before raising the events below. The role reuses its event parameters, so the events may
        // overwrite param.
        (HurtType hurt, string? key) = Classify(param);
        object? source = key == null ? null : param!.GetValue(key);
        int attackerID = hurt == HurtType.RoleAttack ? param.GetInt(EventKey.RoleAttackerID, -1) : -1;

        model.AddHP(value, param);
        view.Try((value, param), static (view, hit) => view.AddHP(hit.value, hit.param));
        if (param.TryGetInt(EventKey.RoleVictimPart, out int part) && part == (int)CollisionPart.Tail) HitTail();
        if (value < 0) SendDamageEvent(-value, hurt, key, source, attackerID);
    }

    /// <summary>
    /// Plays the stumbling animation, and stops it with a timer. The timer is also created in battles without views, because all timers
    /// are part of the state hash.
    /// </summary>
    private void HitTail()
    {
        view.Try(static view => view.StartTailHit());
        FramerUtil.CreateFramer(FramerType.Role_AddHP, TailHitFrames, _endTailHit ??= () => view?.EndTailHit(), Framer.Piority.Default, 1, false);
    }

    private void SendDamageEvent(int lost, HurtType hurt, string? key, object? source, int attackerID)
    {
        RemoveEffectState(EffectStateType.EffectSleepState);
        if (hurt == HurtType.RoleAttack)
        {
            ObjectDictionary attack = GetMsgContext(RoleMsgContextType.RoleCommon, true);
            attack.SetInt(EventKey.RoleID, attackerID);
            attack.SetInt(EventKey.RoleAttackerID, attackerID);
            attack.SetInt(EventKey.RoleVictimID, id);
            GameMain.s_eventManager.Send((int)EventMessageType.RoleAttackHP, attack);
        }
        if (hurt != HurtType.None) model.AddHurt(hurt, attackerID);

        ObjectDictionary cxt = GetMsgContext(RoleMsgContextType.RoleHP, true);
        cxt.SetInt(EventKey.RoleID, id);
        cxt.SetInt(EventKey.RoleTrigger, id);
        cxt.SetInt(EventKey.RoleDamageHP, lost);
        if (hurt != HurtType.None) cxt.SetEnum(EventKey.RoleHurtType, hurt);
        if (hurt is HurtType.FoodAttack or HurtType.Poison) cxt.SetInt(EventKey.RoleVictimID, id);
        if (hurt is HurtType.RoleAttack or HurtType.FoodAttack or HurtType.Poison) cxt.SetValue(key!, source);
        GameMain.s_eventManager.Send((int)EventMessageType.RoleDamageHP, cxt);
    }

    private static (HurtType, string?) Classify(ObjectDictionary? param)
    {
        if (param == null) return default;
        if (param.ContainsKey(EventKey.RoleAttackerID)) return (HurtType.RoleAttack, EventKey.RoleAttackerID);
        if (param.ContainsKey(EventKey.FoodMetaID)) return (HurtType.FoodAttack, EventKey.FoodMetaID);
        if (param.ContainsKey(EventKey.RolePoisonReduce)) return (HurtType.Poison, EventKey.RolePoisonReduce);
        return param.ContainsKey(EventKey.RoleWaterReduce) ? (HurtType.Drowning, EventKey.RoleWaterReduce) : default;
    }

    public void Kill(Role victim)
    {
        model.Kill(victim);
        view.Try(static view => view.Kill());
    }

    /// <summary>Credits all roles that assisted in killing this one.</summary>
    public void AssistKill()
    {
        foreach (int helper in model.GetAssistKillRoleIDs())
        {
            if (helper > 0) GameLogic.s_roles.Get(helper)?.model.AssistKill(this);
        }
    }

    public void Die(HurtType reason)
    {
        model.Alive = false;
        GameLogic.s_actionQuene.CompleteImmediate(id);
        RemoveAllComponents(true);
        view.Try(reason, static (view, reason) => view.Die(reason));
        model.Die(reason);
    }

    public void Revive()
    {
        model.Alive = true;
        model.Revive();
        view.Try(static view => view.Revive());
        model.OutWater();
    }
}
