/*
 * Lists the standard effects of roles, water, bullets and stars.
 */
namespace Game;

/// <summary>The visual effects that all roles have.</summary>
public enum RoleGfxCommonType
{
    Idle, Run, Swim, Fly, Win, Evolution, Stun, Death_01, Death_02, Death_03, Swim_Death_01, Hit_01, Hit_02, Hit_03,
    Bounce_Fly_01, Bounce_Fly_02, Hit_Fly_01, Hit_Fly_02, Hit_Fly_03, Hit_Fly_04, Hit_Fly_05, Hit_Fly_06, Hit_Fly_07,
    Jump_01, Jump_02, Jump_03, Jump_04, Jump_05, Standby_Self, Standby_Enemy, Star_Absorb, StarBuff,
    /// <summary>
    /// RoleGfx.Init loops over the values below this one, so it must stay last.
    /// </summary>
    Count,
}

/// <summary>
/// Used as array indexes in RoleGfx, so the values must stay 0 to 2.
/// </summary>
public enum RoleGfxWaterType { Into, Stay, Walk }

public enum BulletGfxCommonType { Fly, Trigger, Explode }

public enum TopStarGfxCommonType { Appear, Rotate, Full, Die }

public enum StarGfxCommonType { Appear }
