using System.Collections.Generic;
using System.Linq;
using QVEngine;
using Zorva.Engine;

namespace Game;

// Finds, copies and destroys scene objects. Methods with a nullable result log an error and return null on failure.
public static partial class GameUtil
{
    /// <summary>
    /// Finds an active object by name among the parent and its descendants. If there is none, creates a child with this name.
    /// </summary>
    public static SceneObject FindorCreateGO(SceneObject parent, string name) =>
        parent.FindDeep(name, false) ?? new SceneObject(name, parent) { Layer = parent.Layer };

    public static SceneObject? InstantiateFromAssetName(string? assetName)
    {
        EngineObject? asset = ResourceManagerUtil.GetAsset(assetName);
        return asset.Exists() ? InstantiateFromAsset(asset) : Missing("GameUtil.InstantiateFromAssetName: Can not get asset: " + assetName);
    }

    public static SceneObject? InstantiateFromAsset(EngineObject? asset)
    {
        if (!asset.Exists()) return Missing("GameUtil.InstantiateFromAsset: Asset object is null !");
        return (asset as SceneObject)?.Copy() ?? Missing("GameUtil.Instantiate: Can not instantiate asset: " + asset.Name);
    }

    public static SceneObject? InstantiateFromGO(SceneObject? go) =>
        go.Exists() ? go.Copy() : Missing("GameUtil.InstantiateFromGO: GameObject is null !");

    public static SceneObject? FindGOByTag(string tagName) =>
        Scene.FindTag(tagName) ?? Missing("GameUtil.FindGOByTag: Can not find gameobject by tag: " + tagName);

    private static SceneObject? Missing(string error)
    {
        LogError(error, CHANNEL_COMMON, true);
        return null;
    }

    /// <summary>Returns the object's path in the scene: the names of its ancestors and its own, with a separator between them.</summary>
    public static string GetGOPath(SceneObject go, string sep) => go.GetPath(sep);

    public static ClickListener AddUIEventListener(SceneObject go) => go.GetOrAdd<ClickListener>();

    public static void DestroyGameObject(SceneObject? go) => go?.Destroy();

    public static void DestroyObject(string name) => Scene.Find(name)?.Destroy();

    // In development mode, the methods below don't destroy assets, because they are loaded from the project's source files instead of
    // bundles.
    private static bool AssetsStay => EngineSystem.Instance is { DevelopMode: true };

    public static void DestroyAssetObject(EngineObject? obj)
    {
        if (!AssetsStay) obj?.Destroy();
    }

    /// <summary>Removes the main texture from all materials with this name. The materials themselves aren't destroyed.</summary>
    public static void DestroyWidgetMaterial(string name)
    {
        if (AssetsStay) return;
        foreach (Material material in Resources.InMemory<Material>().Where(material => material.Name == name)) material.MainTexture = null;
    }

    /// <summary>Like <see cref="DestroyWidgetMaterial"/>, but accepts several names and logs each removed texture.</summary>
    public static void DestroyWidgetMaterials(List<string?> listNames)
    {
        if (AssetsStay) return;
        foreach (Material material in Resources.InMemory<Material>().Where(material => listNames.Contains(material.Name)))
        {
            if (material.MainTexture is not { } texture) continue;
            EngineLog.Write(LogKind.Plain, $"GameUtil.DestroyWidgetMaterials: Set material: '{material.Name}'s texture: '{texture.Name}' null!");
            material.MainTexture = null;
        }
    }
}
