using System;

namespace Game;

/// <summary>Effects that all roles have.</summary>
public enum RoleGfxCommonType
{
    Idle, Run, Swim, Fly, Win, Evolution, Stun, Death_01, Death_02, Death_03, Swim_Death_01, Hit_01, Hit_02, Hit_03,
    Bounce_Fly_01, Bounce_Fly_02, Hit_Fly_01, Hit_Fly_02, Hit_Fly_03, Hit_Fly_04, Hit_Fly_05, Hit_Fly_06, Hit_Fly_07,
    Jump_01, Jump_02, Jump_03, Jump_04, Jump_05, Standby_Self, Standby_Enemy, Star_Absorb, StarBuff,
    Count,
}

public enum TopStarGfxCommonType { Appear, Rotate, Full, Die }

/// <summary>The names of the effects.</summary>
public static class GameGfx
{
    private static readonly string[] s_gfxRoleCommonNames = Array.ConvertAll(Enum.GetValues<RoleGfxCommonType>()[..^1], NameOf);

    private static readonly string[] s_gfxTopStarCommonNames =
        ["EF_CH_Star_Top_50", "EF_CH_Star_Top_90", "EF_CH_Star_Top_100", "EF_CH_Star_Top_Die"];

    /// <summary>The effects that all roles share are listed under this name.</summary>
    public const string CommonName = "Common";

    public static string GetGfxRoleCommonName(RoleGfxCommonType type) => s_gfxRoleCommonNames[(int)type];
    public static string GetGfxTopStarCommonName(TopStarGfxCommonType type) => s_gfxTopStarCommonNames[(int)type];

    // A few are called otherwise than their type.
    private static string NameOf(RoleGfxCommonType type) => type switch
    {
        RoleGfxCommonType.Star_Absorb => "EF_CH_Star_Absorb_0_Common",
        RoleGfxCommonType.Swim_Death_01 => Common("Swim_Death"),
        RoleGfxCommonType.Hit_01 => Common("Hit_01_01"),
        RoleGfxCommonType.Hit_02 => Common("Hit_01_02"),
        RoleGfxCommonType.Standby_Self => Common("Standby_02"),
        RoleGfxCommonType.Standby_Enemy => Common("Standby_01"),
        _ => Common(type.ToString()),
    };

    private static string Common(string name) => $"EF_CH_Common_{name}_0_Common";
}
