/*
 * Handles effect lists in two steps. The LoadRes methods only add asset paths to the caller's map;
 * the Init methods later fetch the lists through Load and keep them in static caches, one per
 * owner name plus one shared list each for roles and bullets. Destroy empties these caches, after
 * which the next Init call fetches the list again.
 */
using System.Collections.Generic;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>Loads and caches the effect lists of roles and bullets.</summary>
public static class GfxScriptObjectManager
{
    public static string s_nameCommon = "_Common";

    public static readonly Dictionary<string, GfxScriptObject> s_mapRoleGSO = [], s_mapBulletGSO = [];
    public static GfxScriptObject? s_commonRoleGSO, s_commonBulletGSO;

    /// <summary>
    /// Registers a role's own visual effects for loading, if it has any. The name "_Common" stands for the effects that all roles share.
    /// </summary>
    public static void LoadRes_RoleGSO(Dictionary<string, int> mapNames, string name)
    {
        if (!Battle.Current.hasViews) return;
        string path = GamePath.GetGfxRoleAssetPath(name);
        // A role without its own file is skipped silently. The shared list is registered without
        // this check, as are the lists of bullets.
        if (name == s_nameCommon || EngineSystem.Instance!.FileManager.HasAssetFile(path)) LoadRes(mapNames, name, path);
    }

    /// <summary>Adds the files of a bullet's visual effects to the assets to load.</summary>
    public static void LoadRes_BulletGSO(Dictionary<string, int> mapNames, string name) => LoadRes(mapNames, name, GamePath.GetGfxBulletAssetPath(name));

    private static void LoadRes(Dictionary<string, int> mapNames, string name, string path)
    {
        GameMain.AddRes(mapNames, path);
        // The list refers to its effect templates only by path, so they are registered along with
        // it. A name without known templates adds just the list itself.
        foreach (string? prefab in GameMain.s_gameConfig.gfxPrefabMetas.GetGfxPrefabs(name) ?? []) GameMain.AddRes(mapNames, prefab);
    }

    public static GfxScriptObject? Init_RoleGSO(string name) => Find(s_mapRoleGSO, name, GamePath.GetGfxRoleAssetPath(name), nameof(Init_RoleGSO));
    public static GfxScriptObject? Init_BulletGSO(string name) => Find(s_mapBulletGSO, name, GamePath.GetGfxBulletAssetPath(name), nameof(Init_BulletGSO));
    /// <summary>
    /// A failed load leaves the field null, so the next call tries again. Unlike Find, this logs no
    /// warning.
    /// </summary>
    public static GfxScriptObject? Init_RoleCommonGSO() => s_commonRoleGSO ??= Load(GamePath.GetGfxRoleAssetPath(s_nameCommon));
    public static GfxScriptObject? Init_BulletCommonGSO() => s_commonBulletGSO ??= Load(GamePath.GetGfxBulletAssetPath(s_nameCommon));

    private static GfxScriptObject? Find(Dictionary<string, GfxScriptObject> known, string name, string path, string caller)
    {
        if (known.TryGetValue(name, out GfxScriptObject? list)) return list;
        list = Load(path);
        // Only successful loads are cached. A missing list is therefore looked up again, with
        // another warning, on each call.
        if (list != null) known.Add(name, list);
        else GameUtil.LogWarning($"GfxScriptObjectManager.{caller}: Can not get 'GfxScriptObject' from: Name: {name}, Path: {path}", GameUtil.CHANNEL_COMMON, true);
        return list;
    }

    /// <summary>
    /// The type test turns both a missing asset and one of another type into null, so callers have
    /// just one failure case to handle.
    /// </summary>
    private static GfxScriptObject? Load(string path) => ResourceManagerUtil.GetAsset(path) is GfxScriptObject list && list.Exists() ? list : null;

    public static void Destroy()
    {
        s_mapRoleGSO.Clear();
        s_mapBulletGSO.Clear();
        s_commonRoleGSO = s_commonBulletGSO = null;
    }
}
