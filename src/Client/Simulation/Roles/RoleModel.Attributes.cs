namespace Game;

// Attributes in percent. Effects change them temporarily. Tables refer to the properties by name, so don't rename them.
public partial class RoleModel
{
    private int _hpMaxBonus;
    private int _energyMaxBonus;
    private int _chargeMaxBonus;
    private int _collectRadiusBonus;

    public int AttrHpMaxBonus
    {
        get => _hpMaxBonus;
        set
        {
            _hpMaxBonus = value;
            RefreshMaxHP();
        }
    }

    public int AttrEnergyMaxBonus
    {
        get => _energyMaxBonus;
        set
        {
            _energyMaxBonus = value;
            RefreshMaxEnergy();
        }
    }

    public int AttrChargeMaxBonus
    {
        get => _chargeMaxBonus;
        set
        {
            _chargeMaxBonus = value;
            RefreshMaxCharge();
        }
    }

    public int AttrCollectRadiusBonus
    {
        get => _collectRadiusBonus;
        set
        {
            _collectRadiusBonus = value;
            RefreshCatchRadius();
        }
    }

    // Bonuses for the regeneration of HP, energy and charge.
    public int AttrHpRecoveryBonus { get; set; }
    public int AttrEnergyRecoveryBonus { get; set; }
    public int AttrChargeRecoveryBonus { get; set; }

    public int AttrSkillDamageBonus { get; set; }
    /// <summary>Percentage added to the damage that the role takes from skills. If it is negative, the role takes less damage.</summary>
    public int AttrHurtBonus { get; set; }
    /// <summary>
    /// The approximate chance, in percent, that an active skill doesn't change the role's HP. Even at 0, the chance is about 1%.
    /// </summary>
    public int AttrHurtAvoid { get; set; }

    // Used by formulas in the skill tables.
    public int AttrSkill1EffectBonus { get; set; }
    public int AttrSkill2EffectBonus { get; set; }
    public int AttrSkill3EffectBonus { get; set; }

    public int AttrStarPowerProtectBonus { get; set; }

    // The client doesn't use these attributes. They are kept because scripts and tables may refer to them.
    public int AttrHpRecoveryCycleBonus { get; set; }
    public int AttrEnergyRecoveryCycleBonus { get; set; }
    public int AttrChargeRecoveryCycleBonus { get; set; }
    public int AttrGrassVisionBonus { get; set; }
    public int AttrExpBonus { get; set; }
    public int AttrSkill1DamageBonus { get; set; }
    public int AttrSkill2DamageBonus { get; set; }
    public int AttrSkill3DamageBonus { get; set; }
    public int AttrSkill1CDBonus { get; set; }
    public int AttrSkill2CDBonus { get; set; }
    public int AttrSkill3CDBonus { get; set; }
    public int AttrReviveTimeBonus { get; set; }
    public int AttrStarPowerCollectBonus { get; set; }
}
