/*
 * Composes asset paths by joining fixed folders, name prefixes, asset names and suffixes.
 * GetRoleResName turns a skin into the asset name that the role methods take as name_role, and
 * WithSuit appends the suit there. Materials come in one variant per RoleMaterialType, whose
 * numeric value indexes the suffix and eyelight arrays. Nothing here checks that an asset exists,
 * and only GetRolePrefabPathBySkinID looks anything up in the loaded config. SkinMeta calls these
 * methods while it is read and keeps the results.
 */
using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// The values index s_aMaterialRoleSuffix and s_aRoleEyelightCommonMaterialPaths, and Count bounds
/// the loops over the variants. A new value must come before Count and needs an entry in both
/// arrays, or the lookups run out of range.
/// </summary>
public enum RoleMaterialType { Normal, Alpha, Count }

/// <summary>
/// The member names are part of the prefab file names, so renaming one changes the path that
/// GetRoleOpPrefabPath returns. Ring1_2 gives Prefab/Common/SkillOp/SkillOp_Ring1_2.prefab.
/// </summary>
public enum SkillOpAnimationType { None, Stripe1_2, Stripe2_1, Stripe2_2, Ring1_2, Ring2_1, Ring2_2, Count }

/// <summary>Builds the paths of the game's assets from the names and IDs in the config tables.</summary>
public static class GamePath
{
    public const string s_strGameObjectViewName = "View";
    public const string s_strGameObjectEffectName = "Effect";

    public const string s_strFolderMaterialsName = "Materials";
    public const string s_strFolderAnimationName = "Animation";
    public const string s_strFolderControllerName = "Controller";
    public const string s_strFolderFBXName = "FBX";
    public const string s_strFolderTexturesName = "Textures";

    public const string s_strPrefabSuffix = ".prefab";
    public const string s_strMaterialSuffix = ".mat";
    public const string s_strTexturePNGSuffix = ".png";
    public const string s_strSkillTexSuffix = ".png";
    public const string s_strPrefabGfxAssetSuffix = ".asset";

    public const string s_strArtRootPath = "Art/";
    public const string s_strArtRolePath = "Art/Character/";
    public const string s_strArtEnvironmentPath = "Art/Environment/";
    public const string s_strArtTexturePath = "Art/Texture/";
    public const string s_strArtTextureRolePath = "Art/Texture/Character/";
    public const string s_strArtMaterialPath = "Art/Material/";
    public const string s_strArtMaterialRolePath = "Art/Material/Character/";
    public const string s_strSkillTexFolder = "Art/Texture/Skill/";

    public const string s_strPrefabRootPath = "Prefab/";
    public const string s_strPrefabRolePath = "Prefab/Character/";
    public const string s_strPrefabRoleOpPath = "Prefab/Common/SkillOp/";
    public const string s_strMaterialRoleInvisiblePath = "Prefab/Material/Invisible.mat";
    public const string s_strPrefabBulletPath = "Prefab/Bullet/";
    public const string s_strPrefabDynamicPath = "Prefab/Dynamic/";
    public const string s_strPrefabGfxPath = "Prefab/Gfx/";
    public const string s_strPrefabGfxRolePath = "Prefab/Gfx/Character/";
    public const string s_strPrefabGfxBulletPath = "Prefab/Gfx/Bullet/";
    public const string s_strPrefabGfxEnvironmentPath = "Prefab/Gfx/Environment/";
    /// <summary>
    /// Star effects share the folder of the environment effects.
    /// </summary>
    public const string s_strPrefabGfxStarPath = "Prefab/Gfx/Environment/";
    public const string s_strPrefabGfxUIPath = "Prefab/Gfx/UI/";

    public const string s_strGfxConfigAssetPrefixName = "Gfx_";
    /// <summary>
    /// This path and the bullet path below end in the start of a file name, not in a folder, so the
    /// asset name must follow directly.
    /// </summary>
    public const string s_strPrefabGfxRoleConfigAssetPath = "Prefab/Config/Character/Gfx_";
    public const string s_strPrefabGfxBulletConfigAssetPath = "Prefab/Config/Bullet/Gfx_";

    public const string s_strBulletPrefixName = "Bullet_";
    public const string s_strBulletCommonPrefixName = "Bullet_Common_";
    public const string s_strSkillBaseName = "Skill_";
    public const string s_strPassiveSkillBaseName = "Passive_";
    public const string s_strToolBaseName = "Tool_";
    public const string s_strToolDefaultName = "Tool";

    public const string s_strRoleEyeCommonNameStart = "Eye_";
    public const string s_strRoleEyelightCommonNameStart = "Eyelight_";
    public const string s_strRoleEyelightCommonName = "Eyelight";

    /// <summary>
    /// Complete paths in the order of RoleMaterialType: Normal first, then Alpha.
    /// </summary>
    public static readonly string[] s_aRoleEyelightCommonMaterialPaths = ["Art/Material/Character/Eyelight_Common.mat", "Art/Material/Character/Eyelight_Common_A.mat"];
    /// <summary>
    /// Indexed by RoleMaterialType: Normal adds nothing, Alpha adds _A.
    /// </summary>
    public static readonly string[] s_aMaterialRoleSuffix = ["", "_A"];

    public static string GetGameObjectViewName() => s_strGameObjectViewName;
    public static string GetGameObjectEffectName() => s_strGameObjectEffectName;
    public static string GetPrefabSuffix() => s_strPrefabSuffix;
    public static string GetMaterialSuffix() => s_strMaterialSuffix;

    /// <summary>
    /// The underscore keeps the two checks apart: Eyelight_Common starts with Eye but not with
    /// Eye_, so only the eyelight check accepts it.
    /// </summary>
    public static bool IsRoleEyeCommon(string nameMat) => nameMat.StartsWith(s_strRoleEyeCommonNameStart, StringComparison.Ordinal);
    public static bool IsRoleEyelightCommon(string nameMat) => nameMat.StartsWith(s_strRoleEyelightCommonNameStart, StringComparison.Ordinal);

    public static string GetRoleOpPrefabPath(SkillOpAnimationType type) => $"{s_strPrefabRoleOpPath}SkillOp_{type}{s_strPrefabSuffix}";

    /// <summary>
    /// A role_char of Cat with the suit Red gives Cat_Red, and without a suit just Cat.
    /// </summary>
    public static string GetRoleResName(SkinMeta meta) => WithSuit(meta.role_char, meta);

    /// <summary>Returns the asset name of something that belongs to a role, such as its hat or a creature that it summons.</summary>
    public static string GetRoleResName(SkinMeta meta, string name_add) => WithSuit($"{meta.role_char}_{name_add}", meta);

    public static string GetRolePrefabPath(string name_role) => s_strPrefabRolePath + name_role + s_strPrefabSuffix;

    /// <summary>
    /// A skin whose role was not found also counts as missing, because SkinMeta.Read then stops
    /// before it fills path_role_prefab. Both cases log an error and return null.
    /// </summary>
    public static string? GetRolePrefabPathBySkinID(int skinID)
    {
        if (GameMain.s_gameConfig.skinMetas.Get(skinID) is { role_meta: not null } skin) return skin.path_role_prefab;
        GameUtil.LogError($"GamePath.GetRolePrefabPathBySkinID: Can not find skin meta from skin id: {skinID} !", GameUtil.CHANNEL_COMMON, true);
        return null;
    }

    /// <summary>
    /// The folder depends on the character alone, so the materials of its suits and parts lie
    /// together.
    /// </summary>
    public static string GetRoleMaterialFolder(string? name_char) => $"{s_strArtRolePath}{name_char}/{s_strFolderMaterialsName}/";

    /// <summary>
    /// Cat, Cat_Red and Alpha give Art/Character/Cat/Materials/Cat_Red_A.mat.
    /// </summary>
    public static string GetRoleMaterialPath(string? name_char, string name_role, RoleMaterialType type) =>
        GetRoleMaterialFolder(name_char) + name_role + GetRoleMaterialTypeSuffix(type) + s_strMaterialSuffix;

    /// <summary>
    /// Overwrites the entries from index 0, so the array needs room for at least
    /// RoleMaterialType.Count paths.
    /// </summary>
    public static void GetRoleMaterialPaths(string? name_char, string name_role, string[] paths)
    {
        for (int i = 0; i < (int)RoleMaterialType.Count; i++) paths[i] = GetRoleMaterialPath(name_char, name_role, (RoleMaterialType)i);
    }

    /// <summary>
    /// Appends instead of overwriting. The list must be empty at the call if its indices are to
    /// match RoleMaterialType.
    /// </summary>
    public static void GetRoleMaterialPaths(string? name_char, string name_role, List<string> paths)
    {
        for (int i = 0; i < (int)RoleMaterialType.Count; i++) paths.Add(GetRoleMaterialPath(name_char, name_role, (RoleMaterialType)i));
    }

    public static string GetRoleMaterialInvisiblePath() => s_strMaterialRoleInvisiblePath;
    public static string GetRoleMaterialTypeSuffix(RoleMaterialType type) => s_aMaterialRoleSuffix[(int)type];

    public static string GetRoleIconHeadPath(int roleID) => $"{s_strArtTextureRolePath}Icon_Head_{roleID}{s_strTexturePNGSuffix}";

    /// <summary>
    /// Shared eye materials lie in one common folder instead of a character's own, so the name
    /// alone identifies them. Eye_Blue with Alpha gives Art/Material/Character/Eye_Blue_A.mat.
    /// </summary>
    public static string GetRoleEyeCommonMaterialPath(string name, RoleMaterialType type) =>
        s_strArtMaterialRolePath + name + GetRoleMaterialTypeSuffix(type) + s_strMaterialSuffix;

    public static void GetRoleEyeCommonMaterialPaths(string name, List<string> list)
    {
        for (int i = 0; i < (int)RoleMaterialType.Count; i++) list.Add(GetRoleEyeCommonMaterialPath(name, (RoleMaterialType)i));
    }

    public static string GetRoleEyelightCommonMaterialPath(RoleMaterialType type) => s_aRoleEyelightCommonMaterialPaths[(int)type];
    public static void GetRoleEyelightCommonMaterialPaths(List<string> list) => list.AddRange(s_aRoleEyelightCommonMaterialPaths);

    public static string GetBulletPrefixName() => s_strBulletPrefixName;
    public static string GetBulletCommonPrefixName() => s_strBulletCommonPrefixName;
    public static string GetBulletPrefabPath(string name_bullet) => s_strPrefabBulletPath + name_bullet + s_strPrefabSuffix;

    public static string GetGfxConfigAssetPrefixName() => s_strGfxConfigAssetPrefixName;
    public static string GetGfxRoleAssetPath(string name_role) => s_strPrefabGfxRoleConfigAssetPath + name_role + s_strPrefabGfxAssetSuffix;
    public static string GetGfxBulletAssetPath(string name_bullet) => s_strPrefabGfxBulletConfigAssetPath + name_bullet + s_strPrefabGfxAssetSuffix;
    public static string GetRoleGfxPrefabPath(string name_gfx) => s_strPrefabGfxRolePath + name_gfx + s_strPrefabSuffix;
    public static string GetStarGfxPrefabPath(string name_gfx) => s_strPrefabGfxStarPath + name_gfx + s_strPrefabSuffix;

    /// <summary>
    /// The ID follows the prefix without padding: skill 7 gives Skill_7.
    /// </summary>
    public static string GetSkillIconName(int id) => s_strSkillBaseName + id;
    public static string GetPassiveSkillIconName(int id) => s_strPassiveSkillBaseName + id;
    public static string GetToolIconName(int id) => s_strToolBaseName + id;
    public static string GetSkillIconPath(int id) => s_strSkillTexFolder + GetSkillIconName(id) + s_strSkillTexSuffix;
    public static string GetToolIconPath(int id) => s_strSkillTexFolder + GetToolIconName(id) + s_strSkillTexSuffix;
    /// <summary>
    /// The icon without an ID: Art/Texture/Skill/Tool.png.
    /// </summary>
    public static string GetToolDefaultIconPath() => s_strSkillTexFolder + s_strToolDefaultName + s_strSkillTexSuffix;

    public static string GetDynamicPrefabPath(string name_dynamic) => s_strPrefabDynamicPath + name_dynamic + s_strPrefabSuffix;

    /// <summary>
    /// The suit comes last, after any part name: Cat_Hat with the suit Red becomes Cat_Hat_Red. A
    /// null or empty suit adds no underscore, and a null name without a suit becomes an empty
    /// string.
    /// </summary>
    private static string WithSuit(string? name, SkinMeta meta) => !string.IsNullOrEmpty(meta.role_suit) ? $"{name}_{meta.role_suit}" : name ?? "";
}
