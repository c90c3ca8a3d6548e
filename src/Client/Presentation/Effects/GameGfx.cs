using System;

namespace Game;

/// <summary>The names of visual effects. Scripts can replace individual names.</summary>
public static class GameGfx
{
    public static readonly string[] s_gfxRoleCommonNames = Array.ConvertAll(Enum.GetValues<RoleGfxCommonType>()[..(int)RoleGfxCommonType.Count], NameOf);
    public static readonly string[] s_gfxRoleWaterNames = Enum.GetNames<RoleGfxWaterType>();
    public static readonly string[] s_gfxBulletCommonNames = Enum.GetNames<BulletGfxCommonType>();
    public static readonly string[] s_gfxTopStarCommonNames = ["EF_CH_Star_Top_50", "EF_CH_Star_Top_90", "EF_CH_Star_Top_100", "EF_CH_Star_Top_Die"];
    public static readonly string[] s_gfxStarCommonNames = ["EF_EN_Starborn"];

    /// <summary>The name of the child object that contains the particle system of a water effect.</summary>
    public static string s_gfxRoleWaterPtsName = "EF_EN_Water";

    public static string s_gfxVictoryCommit = "EF_EN_Star_Pool";
    public static string s_gfxVictoryCreate = "EF_EN_Star_Pool_Loop";
    public static string s_gfxVictoryCreateRed = "EF_EN_Star_Pool_Loop_Red";

    public static string GetGfxRoleCommonName(RoleGfxCommonType type) => s_gfxRoleCommonNames[(int)type];
    public static void SetGfxRoleCommonName(RoleGfxCommonType type, string name) => s_gfxRoleCommonNames[(int)type] = name;
    public static string GetGfxRoleWaterName(RoleGfxWaterType type) => s_gfxRoleWaterNames[(int)type];
    public static void SetGfxRoleWaterName(RoleGfxWaterType type, string name) => s_gfxRoleWaterNames[(int)type] = name;
    public static string GetGfxBulletCommonName(BulletGfxCommonType type) => s_gfxBulletCommonNames[(int)type];
    public static void SetGfxBulletCommonName(BulletGfxCommonType type, string name) => s_gfxBulletCommonNames[(int)type] = name;
    public static string GetGfxTopStarCommonName(TopStarGfxCommonType type) => s_gfxTopStarCommonNames[(int)type];
    public static void SetGfxTopStarCommonName(TopStarGfxCommonType type, string name) => s_gfxTopStarCommonNames[(int)type] = name;
    public static string GetGfxStarCommonName(StarGfxCommonType type) => s_gfxStarCommonNames[(int)type];
    public static void SetGfxStarCommonName(StarGfxCommonType type, string name) => s_gfxStarCommonNames[(int)type] = name;

    /// <summary>Returns the name of a role's own effect of this type. Some roles have one in addition to the common effect.</summary>
    public static string GetGfxRoleCommonExName(RoleGfxCommonType type, string name_role) => $"EF_CH_{name_role}_{type}_0";

    // Most effects are named after their type. The others are listed here.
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
