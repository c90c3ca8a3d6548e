/*
 * Builds asset names by joining fixed folders, prefixes and suffixes with names and ids from the
 * caller. Nothing here checks that an asset exists; a wrong name only shows when the asset is
 * loaded. For a role, GetRoleResName first makes the name from the skin, and that name then goes
 * into the prefab, material and effect paths. The one lookup is by skin id, which reads the game's
 * configuration and can fail.
 */
using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// The values index the suffix and eyelight arrays in GamePath, and Count ends the loops over them.
/// A new type must go before Count and needs an entry in both arrays. Count itself isn't a valid
/// index.
/// </summary>
public enum RoleMaterialType { Normal, Alpha, Count }

/// <summary>
/// GetRoleOpPrefabPath puts the member's name into the path, so Ring1_2 gives
/// "Prefab/Common/SkillOp/SkillOp_Ring1_2.prefab". Renaming a member therefore requires renaming
/// its prefab.
/// </summary>
public enum SkillOpAnimationType { None, Stripe1_2, Stripe2_1, Stripe2_2, Ring1_2, Ring2_1, Ring2_2, Count }

/// <summary>The names of the game's assets, made of the names that the tables give.</summary>
public static class GamePath
{
    /// <summary>Under this name a skin keeps the materials that shine in the eyes of many roles.</summary>
    public const string s_strRoleEyelightCommonName = "Eyelight";

    private const string s_strPrefabSuffix = ".prefab";
    private const string s_strMaterialSuffix = ".mat";
    private const string s_strTexturePNGSuffix = ".png";
    private const string s_strPrefabGfxAssetSuffix = ".asset";
    /// <summary>
    /// AssetsManager keeps role assets after a battle by comparing the start of their paths with
    /// its own list of folders. If this folder or the other role folders listed there change, that
    /// list must change too.
    /// </summary>
    private const string s_strPrefabRolePath = "Prefab/Character/";
    private const string s_strArtMaterialRolePath = "Art/Material/Character/";
    private const string s_strSkillTexFolder = "Art/Texture/Skill/";

    // Both by RoleMaterialType.
    private static readonly string[] s_aMaterialRoleSuffix = ["", "_A"];
    /// <summary>
    /// The "_A" is written out here, so it must be kept in step with s_aMaterialRoleSuffix.
    /// </summary>
    private static readonly string[] s_aRoleEyelightCommonMaterialPaths =
        [s_strArtMaterialRolePath + "Eyelight_Common.mat", s_strArtMaterialRolePath + "Eyelight_Common_A.mat"];

    /// <summary>The child of an entity's scene object that shows it.</summary>
    public static string GetGameObjectViewName() => "View";

    /// <summary>The child that its effects hang on.</summary>
    public static string GetGameObjectEffectName() => "Effect";

    public static string GetPrefabSuffix() => s_strPrefabSuffix;
    public static string GetMaterialSuffix() => s_strMaterialSuffix;

    // Roles.

    /// <summary>A character, in its suit if it has one.</summary>
    public static string GetRoleResName(SkinMeta meta) => meta.role_char + Suit(meta);

    /// <summary>A part of a character, or a creature that it calls.</summary>
    public static string GetRoleResName(SkinMeta meta, string name_add) => meta.role_char + "_" + name_add + Suit(meta);

    public static string GetRolePrefabPath(string name_role) => s_strPrefabRolePath + name_role + s_strPrefabSuffix;

    /// <summary>
    /// Returns the path stored in the skin's data instead of building it. An unknown skin, or one
    /// without role_meta, logs an error and gives null, which callers must handle.
    /// </summary>
    public static string? GetRolePrefabPathBySkinID(int skinID)
    {
        if (GameMain.s_gameConfig.skinMetas.Get(skinID) is { role_meta: not null } skin) return skin.path_role_prefab;
        GameUtil.LogError($"GamePath.GetRolePrefabPathBySkinID: Can not find skin meta from skin id: {skinID} !", GameUtil.CHANNEL_COMMON, true);
        return null;
    }

    public static string GetRoleMaterialFolder(string? name_char) => "Art/Character/" + name_char + "/Materials/";

    /// <summary>
    /// The folder comes from the character and the file from the full role name, so suits share a
    /// folder: "Hero", "Hero_Red" and Alpha give "Art/Character/Hero/Materials/Hero_Red_A.mat".
    /// </summary>
    public static string GetRoleMaterialPath(string? name_char, string name_role, RoleMaterialType type) =>
        GetRoleMaterialFolder(name_char) + name_role + GetRoleMaterialTypeSuffix(type) + s_strMaterialSuffix;

    /// <summary>
    /// Writes each path at the index of its type, so the array needs room for at least
    /// RoleMaterialType.Count entries; a shorter one throws.
    /// </summary>
    public static void GetRoleMaterialPaths(string? name_char, string name_role, string[] paths)
    {
        for (RoleMaterialType type = 0; type < RoleMaterialType.Count; type++) paths[(int)type] = GetRoleMaterialPath(name_char, name_role, type);
    }

    /// <summary>
    /// Appends the paths in the order of RoleMaterialType and keeps what the list already holds.
    /// </summary>
    public static void GetRoleMaterialPaths(string? name_char, string name_role, List<string> paths)
    {
        for (RoleMaterialType type = 0; type < RoleMaterialType.Count; type++) paths.Add(GetRoleMaterialPath(name_char, name_role, type));
    }

    public static string GetRoleMaterialInvisiblePath() => "Prefab/Material/Invisible.mat";
    public static string GetRoleMaterialTypeSuffix(RoleMaterialType type) => s_aMaterialRoleSuffix[(int)type];
    public static string GetRoleIconHeadPath(int roleID) => "Art/Texture/Character/Icon_Head_" + roleID + s_strTexturePNGSuffix;

    // Eyes that many characters share.

    public static bool IsRoleEyeCommon(string nameMat) => nameMat.StartsWith("Eye_", StringComparison.Ordinal);
    /// <summary>
    /// The two prefixes never match the same name: "Eyelight_" has an "l" where "Eye_" has its
    /// underscore.
    /// </summary>
    public static bool IsRoleEyelightCommon(string nameMat) => nameMat.StartsWith("Eyelight_", StringComparison.Ordinal);

    /// <summary>
    /// Shared eyes lie in one common folder, so no character name is needed: "Eye_Blue" with Alpha
    /// gives "Art/Material/Character/Eye_Blue_A.mat".
    /// </summary>
    public static string GetRoleEyeCommonMaterialPath(string name, RoleMaterialType type) =>
        s_strArtMaterialRolePath + name + GetRoleMaterialTypeSuffix(type) + s_strMaterialSuffix;

    public static void GetRoleEyeCommonMaterialPaths(string name, List<string> list)
    {
        for (RoleMaterialType type = 0; type < RoleMaterialType.Count; type++) list.Add(GetRoleEyeCommonMaterialPath(name, type));
    }

    public static string GetRoleEyelightCommonMaterialPath(RoleMaterialType type) => s_aRoleEyelightCommonMaterialPaths[(int)type];
    public static void GetRoleEyelightCommonMaterialPaths(List<string> list) => list.AddRange(s_aRoleEyelightCommonMaterialPaths);

    // Bullets and items.

    public static string GetBulletPrefixName() => "Bullet_";
    /// <summary>
    /// Names with this prefix also start with "Bullet_", so code that tells the two kinds apart
    /// must test for this one first.
    /// </summary>
    public static string GetBulletCommonPrefixName() => "Bullet_Common_";
    public static string GetBulletPrefabPath(string name_bullet) => "Prefab/Bullet/" + name_bullet + s_strPrefabSuffix;
    public static string GetDynamicPrefabPath(string name_dynamic) => "Prefab/Dynamic/" + name_dynamic + s_strPrefabSuffix;

    // Effects.

    public static string GetGfxConfigAssetPrefixName() => "Gfx_";
    public static string GetGfxRoleAssetPath(string name_role) => "Prefab/Config/Character/Gfx_" + name_role + s_strPrefabGfxAssetSuffix;
    public static string GetGfxBulletAssetPath(string name_bullet) => "Prefab/Config/Bullet/Gfx_" + name_bullet + s_strPrefabGfxAssetSuffix;
    public static string GetRoleGfxPrefabPath(string name_gfx) => "Prefab/Gfx/Character/" + name_gfx + s_strPrefabSuffix;
    public static string GetStarGfxPrefabPath(string name_gfx) => "Prefab/Gfx/Environment/" + name_gfx + s_strPrefabSuffix;

    // Skills.

    public static string GetRoleOpPrefabPath(SkillOpAnimationType type) => "Prefab/Common/SkillOp/SkillOp_" + type + s_strPrefabSuffix;
    public static string GetSkillIconName(int id) => "Skill_" + id;
    public static string GetPassiveSkillIconName(int id) => "Passive_" + id;
    public static string GetToolIconName(int id) => "Tool_" + id;
    public static string GetSkillIconPath(int id) => s_strSkillTexFolder + GetSkillIconName(id) + s_strTexturePNGSuffix;
    public static string GetToolIconPath(int id) => s_strSkillTexFolder + GetToolIconName(id) + s_strTexturePNGSuffix;
    public static string GetToolDefaultIconPath() => s_strSkillTexFolder + "Tool" + s_strTexturePNGSuffix;

    /// <summary>
    /// Brings its own underscore, so a skin without a suit gets no trailing one: "Hero" stays
    /// "Hero", while suit "Red" gives "Hero_Red", or "Hero_Arm_Red" for the part "Arm".
    /// </summary>
    private static string Suit(SkinMeta meta) => string.IsNullOrEmpty(meta.role_suit) ? "" : "_" + meta.role_suit;
}
