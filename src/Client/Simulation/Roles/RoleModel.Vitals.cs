using System;
using QVEngine.LuaType;

namespace Game;

// Manages the role's HP, energy and charge.
public partial class RoleModel
{
    private const int TooLow = 20;

    // Reused without being cleared, so scripts also receive keys from earlier notifications, with their old values.
    private static readonly StringIntDictionary s_TempParam = new();

    public bool hpTooLow;
    public bool energyTooLow;

    public int Hp { get; set; }
    public int MaxHP { get; set; }

    public int Energy { get; set; }
    public int MaxEnergy { get; set; }
    public int Charge { get; set; }
    public int MaxCharge { get; set; }

    public int GetMetaHP() => meta.hp_max;
    public int GetMetaEnergy() => meta.energy_max;
    public int GetMetaCharge() => meta.charge_max;
    public bool HasHp(int value) => Hp >= value;
    public bool HasEnergy(int value) => Energy >= value;
    public bool HasCharge(int value) => Charge >= value;
    public bool IsHpTooLow() => hpTooLow;
    public bool IsEnergyTooLow() => energyTooLow;

#pragma warning disable RS0030 // For views.
    public float HpPercent => (float)Hp / MaxHP;
#pragma warning restore RS0030

    /// <summary>Returns the current HP relative to the configured maximum. Can exceed 1 because of bonuses.</summary>
    public Fix GetHpBattleAbility() => Fix.Ratio(Hp, meta.hp_max);

    /// <summary>Changes the HP without handling the role's death. To damage or heal a role, call <see cref="Role.AddHP"/> instead.</summary>
    public void AddHP(int value, ObjectDictionary? param)
    {
        if (Alive) SetHP(Hp + value);
        if (value < 0) EnterFight();
    }

    public void SetHP(int value)
    {
        Hp = Math.Min(Math.Max(value, 0), MaxHP);
        hpTooLow = Hp < TooLow;
    }

    public void AddEnergy(int value)
    {
        if (!Alive) return;
        SetEnergy(Energy + value);
        if (value < 0) PostEnergy(EventMessageType.RoleEnergyReduce);
    }

    public void SetEnergy(int value)
    {
        Energy = Math.Min(Math.Max(value, 0), MaxEnergy);
        bool wasTooLow = energyTooLow;
        energyTooLow = Energy < TooLow;
        if (energyTooLow && !wasTooLow) PostEnergy(EventMessageType.RoleEnergyTooLow);
    }

    private void PostEnergy(EventMessageType type)
    {
        ObjectDictionary cxt = owner.GetMsgContext(RoleMsgContextType.RoleEnergy, false);
        cxt.SetInt(EventKey.RoleID, owner.id);
        GameMain.s_eventManager.Send((int)type, cxt);
    }

    /// <param name="changePercent">
    /// Scripts are notified when the charge of the local player's role changes. If this is true, they also get the previous charge and the
    /// duration of a full recharge.
    /// </param>
    public void AddCharge(int value, bool changePercent)
    {
        if (Alive) SetCharge(Charge + value, changePercent);
    }

    public void SetCharge(int value, bool changePercent)
    {
        int old = Charge;
        Charge = Math.Min(Math.Max(value, 0), MaxCharge);
        if (!owner.IsPlayer() || Charge == old) return;

        s_TempParam.SetValue("charge", Percent(Charge));
        s_TempParam.SetValue("changePercent", changePercent ? 1 : 0);
        if (changePercent)
        {
            int frames = meta.charge_recovery == 0 ? 0 : meta.charge_max * meta.charge_recovery_cycle / meta.charge_recovery;
            s_TempParam.SetValue("fullSceonds", frames / GameConst.logicFramesPerSecond);
            s_TempParam.SetValue("oldCharge", Percent(old));
        }
        GameUtil.SendNotification_StrInt(GameNotification.C2L_RoleChargeChanged, s_TempParam, false);
    }

    private int Percent(int charge) => MaxCharge == 0 ? 0 : charge * 100 / MaxCharge;

    public void RefreshMaxHP()
    {
        if (meta != null) MaxHP = Math.Max(Raised(meta.hp_max, AttrHpMaxBonus), 1);
    }

    public void RefreshMaxEnergy()
    {
        if (meta != null) MaxEnergy = Raised(meta.energy_max, AttrEnergyMaxBonus);
    }

    public void RefreshMaxCharge()
    {
        if (meta != null) MaxCharge = Raised(meta.charge_max, AttrChargeMaxBonus);
    }
}
